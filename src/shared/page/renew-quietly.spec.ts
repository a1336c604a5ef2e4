import { expect, it, vi } from 'vitest';
import type { CurrentPage } from './current-page';
import { renewQuietly } from './renew-quietly';
import { forgetUse } from './unsaved';

it('a page isn’t renewed before the member has read why something was refused', async () => {
  const Renew = vi.fn();
  document.body.innerHTML = '<div role="dialog"><p role="alert">This goal no longer exists.</p></div>';
  renewQuietly({ Renew } as unknown as CurrentPage);
  expect(Renew).not.toHaveBeenCalled();

  document.body.innerHTML = '<div role="dialog"><div role="alert"><!----></div></div>';
  document.body.click();
  await vi.waitFor(() => expect(Renew).toHaveBeenCalledOnce());
});

it('a page isn’t renewed while something that the member has chosen on it isn’t saved', async () => {
  const Renew = vi.fn();
  document.body.innerHTML = '<input type="radio" value="new card">';
  document.querySelector('input')?.dispatchEvent(new Event('input', { bubbles: true }));
  renewQuietly({ Renew } as unknown as CurrentPage);
  expect(Renew).not.toHaveBeenCalled();

  forgetUse();
  document.body.click();
  await vi.waitFor(() => expect(Renew).toHaveBeenCalledOnce());
});
