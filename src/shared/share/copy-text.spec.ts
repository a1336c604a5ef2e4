/*
 * Checks that `copyText` reaches the browser's clipboard synchronously.
 */
import { expect, it, vi } from 'vitest';
import { copyText } from './copy-text';

it('in a browser, a text is copied while the tap lasts', () => {
  const writeText = vi.fn(() => Promise.resolve());
  vi.stubGlobal('navigator', { clipboard: { writeText } });
  // Not awaited, so an `await` placed before the clipboard call would make the next line fail.
  void copyText('quillfin.example/join', {} as never);
  expect(writeText).toHaveBeenCalledWith('quillfin.example/join');
});
