import { Speak } from '../../native/app-accessibility';
import { OpenInAppBrowser } from '../../native/in-app-browser';
import { baseUrl } from '../core/addresses';
import { wait } from '../util/turns';

const pause = 100;
/** Milliseconds. A page that isn't there yet, or no longer, never answers. */
const patience = 1_000;

/**
 * On a phone, the captcha is on a page of the service, because it doesn't work at the app's own address. Returns null
 * if the member closes that page.
 */
export async function captchaInBrowser(): Promise<string | null> {
  const browser = await OpenInAppBrowser(`${baseUrl()}/home/app-captcha?v2=true`, '_blank');
  let open = true;
  await browser.addListener('exit', () => (open = false));
  while (open) {
    const answer = browser.executeScript({ code: 'window.glbCaptchaResponse' }).catch(() => null);
    const [token] = ((await Promise.race([answer, wait(patience)])) ?? []) as string[];
    if (token) {
      await browser.close();
      void Speak('Captcha challenge completed');
      return token;
    }
    await wait(pause);
  }
  void Speak('Captcha challenge canceled');
  return null;
}
