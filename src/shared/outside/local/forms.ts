/*
 * Sets the contract for the local forms: every member returns a promise, so an implementation may
 * load its code on demand.
 */
import type { Reporter } from '../../core/report';
import type { CaptchaForm, Cards, CardSignals, Maps, Place } from '../interfaces';

/** Local replacements for outside services without a key. */
export interface LocalForms {
  captcha(): Promise<CaptchaForm>;
  cards(place: HTMLElement, signals: CardSignals): Promise<Cards>;
  geocode(address: string): Promise<Place | null>;
  maps(): Promise<Maps>;
  identity(inquiryId: string): Promise<unknown>;
  reports(): Promise<Reporter>;
}
