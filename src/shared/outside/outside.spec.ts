/*
 * Pins down which data may enter a report and which video addresses may be framed. The tables pair
 * accepted addresses with near misses, so loosening a filter or a host check makes a case fail.
 */
import { expect, it } from 'vitest';
import { safeExtra, safeText } from './safe-extra';
import { GetYoutubeEmbedUrl, videoAddress } from './video';

it('keeps secrets and whole answers out of reports', () => {
  const extra = {
    status: 500,
    rayid: 'a1',
    accessToken: 'abc',
    privateId: '7',
    data: { name: 'Maya' },
    ids: ['1'],
    none: undefined,
  };
  // `accessToken` and `privateId` go because of their names, `none` because it is undefined.
  // Objects and lists shrink to a marker.
  expect(safeExtra(extra)).toEqual({ status: 500, rayid: 'a1', data: '[record]', ids: '[list]' });
  expect(safeText('Failed: https://quill.test/join?code=12&x=1 (500), /reset#tok')).toBe(
    'Failed: https://quill.test/join (500), /reset',
  );
});

it.each([
  ['/budget', 'https://video.test/budget'],
  ['https://video.test/a?b=1', 'https://video.test/a?b=1'],
  ['https://elsewhere.test/a', null],
  ['javascript:alert(1)', null],
])('a video at %s is shown from %s', (address, shown) => {
  expect(videoAddress(address, 'https://video.test')).toBe(shown);
  // Without a host, even an address that was accepted above is refused.
  expect(videoAddress(address, '')).toBeNull();
});

// An empty id stands for a refused address, such as a look-alike host or a watch path with a
// trailing slash.
it.each([
  ['https://youtu.be/abc?t=4', 'abc'],
  ['https://www.youtube.com/watch?v=abc&list=1', 'abc'],
  ['https://m.youtube.com/shorts/abc', 'abc'],
  ['https://www.youtube-nocookie.com/embed/abc', 'abc'],
  ['https://www.youtube.com/watch/?v=abc', ''],
  ['https://www.youtube.com/embed/', ''],
  ['https://notyoutube.com/watch?v=abc', ''],
  ['/watch?v=abc', ''],
])('finds the video that %s names', (address, id) => {
  expect(GetYoutubeEmbedUrl(address)).toBe(
    id && `https://www.youtube.com/embed/${id}?playsinline=1&rel=0&modestbranding=1`,
  );
});
