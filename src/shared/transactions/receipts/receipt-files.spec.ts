/*
 * Checks how receipt addresses are recognised as documents and turned into addresses that a
 * browser can open.
 */
import { expect, test } from 'vitest';
import { fromMainHost, isPdf, pdfAddress } from './receipt-files';

// Only private files on the media host move; the query stays. Public files, other hosts and
// relative addresses come back unchanged.
test.each([
  ['http://media.quill.test/private/a.pdf?Policy=x', 'https://quill.test/media/private/a.pdf?Policy=x'],
  ['https://media.quill.test/public/a.pdf', 'https://media.quill.test/public/a.pdf'],
  ['https://elsewhere.test/private/a.pdf', 'https://elsewhere.test/private/a.pdf'],
  ['/media/private/a.pdf', '/media/private/a.pdf'],
])('%s opens from %s', (address, expected) => {
  expect(fromMainHost(address, 'quill.test')).toBe(expected);
});

test('a document that is still on the device opens from there', async () => {
  // Both return early, before a view address is requested.
  expect(await pdfAddress('blob:https://quill.test/1')).toBe('blob:https://quill.test/1');
  expect(await pdfAddress('data:application/pdf;base64,AA')).toBe('data:application/pdf;base64,AA');
});

test.each([
  ['/media/private/a.PDF?Policy=x', true],
  ['data:application/pdf;base64,AA', true],
  ['/media/private/a.pdf.png', false],
])('%s is a document: %s', (url, expected) => {
  // The path's ending decides, in either case and without the query.
  expect(isPdf({ url })).toBe(expected);
});
