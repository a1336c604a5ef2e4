import type { Reporter } from '../../core/report';
import type { Cards, CardSignals } from '../cards';
import type { Place } from '../maps';
import type { CaptchaForm } from '../recaptcha';

/** What takes the place of an outside service that has no key. */
export interface LocalForms {
  captcha(): Promise<CaptchaForm>;
  cards(place: HTMLElement, signals: CardSignals): Promise<Cards>;
  geocode(address: string): Promise<Place | null>;
  reports(): Promise<Reporter>;
}
