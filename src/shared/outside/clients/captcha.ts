/*
 * Loads the reCAPTCHA script on first use and draws its widget into an element. Calls share one
 * loading promise, so the script is added once unless loading fails.
 */
import { settings } from '../../core/settings';
import type { CaptchaForm } from '../interfaces';

interface Client {
  ready(then: () => void): void;
  render(place: HTMLElement, options: Record<string, unknown>): number;
  reset(id: number): void;
}

let loading: Promise<Client> | null = null;

function load(): Promise<Client> {
  loading ??= new Promise<Client>((resolve, reject) => {
    const script = document.createElement('script');
    script.src = 'https://www.google.com/recaptcha/api.js?render=explicit';
    script.onload = () => {
      const { grecaptcha } = window as unknown as { grecaptcha: Client };
      // The script's load event isn't enough: the widget can be rendered only after `ready` calls
      // back.
      grecaptcha.ready(() => resolve(grecaptcha));
    };
    script.onerror = () => {
      loading = null; // the next call tries again
      reject(new Error('No captcha'));
    };
    document.head.append(script);
  });
  return loading;
}

export const captcha: CaptchaForm = async (place, { solved, expired }) => {
  const client = await load();
  // The theme follows the start of the computed color scheme: "dark" gives dark, "light dark" and
  // "normal" give light.
  const id = client.render(place, {
    sitekey: settings.outside.captcha,
    theme: getComputedStyle(place).colorScheme.startsWith('dark') ? 'dark' : 'light',
    callback: solved,
    'expired-callback': expired,
  });
  return () => {
    client.reset(id);
    place.replaceChildren();
  };
};
