/*
 * Draws a labelled check box and turns a tick into a token requested over HTTP. The box stays
 * locked while its token is valid; expiry or a failed request clears and unlocks it for another
 * try.
 */
import { baseUrl } from '../../core/addresses';
import { $http } from '../../http/http-module';
import type { CaptchaForm } from '../interfaces';

const lifetime = 2 * 60_000;

/** A check box instead of a captcha. The sample service knows its tokens, and accepts each of them once. */
export const captcha: CaptchaForm = (place, { solved, expired }) => {
  const box = document.createElement('input');
  box.type = 'checkbox';
  const label = document.createElement('label');
  Object.assign(label.style, { display: 'flex', alignItems: 'center', minHeight: '44px', gap: '8px' });
  label.append(box, "I'm not a robot");
  place.append(label);

  let timer: ReturnType<typeof setTimeout>;
  box.onchange = async () => {
    if (!box.checked) return;
    box.disabled = true;
    try {
      solved((await $http<{ token: string }>({ url: `${baseUrl()}/captcha-token`, method: 'GET' })).token);
      timer = setTimeout(() => {
        box.checked = box.disabled = false;
        expired();
      }, lifetime);
    } catch {
      box.checked = box.disabled = false;
    }
  };
  return Promise.resolve(() => {
    // Stops a pending expiry from reaching a caller that has already removed the box.
    clearTimeout(timer);
    label.remove();
  });
};
