import { Speak } from '../../native/app-accessibility';
import { OpenInAppBrowser } from '../../native/in-app-browser';
import { baseUrl } from '../core/addresses';

const pause = 100;

/**
 * On a phone, the captcha is on a page of the service, because it doesn't work at the app's own address. Returns null
 * if the member closes that page.
 */
export async function captchaInBrowser(): Promise<string | null> {
  const browser = await OpenInAppBrowser(`${baseUrl()}/home/app-captcha?v2=true`, '_blank');
  let open = true;
  await browser.addListener('exit', () => (open = false));
  while (open) {
    const [token] = ((await browser.executeScript({ code: 'window.glbCaptchaResponse' }).catch(() => null)) ??
      []) as string[];
    if (token) {
      await browser.close();
      void Speak('Captcha challenge completed');
      return token;
    }
    await new Promise((resolve) => setTimeout(resolve, pause));
  }
  void Speak('Captcha challenge canceled');
  return null;
}
