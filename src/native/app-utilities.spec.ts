/*
 * Checks the support id, file access and sharing with single device calls replaced by fakes.
 * `resetDevice` runs after each test, and the storage is emptied before each, because the support
 * id is remembered there and would leak into the next test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { OpenFile, SaveBase64File, SetSupportID, Share } from './app-utilities';
import { Device } from './device';
import { resetDevice } from './device/reset';

beforeEach(() => localStorage.clear());
afterEach(resetDevice);

it('the support id names phone and bundle, and remembers both', async () => {
  Device.info.get = () => Promise.resolve({ platform: 'iOS', model: 'iPhone 14,2', version: '17.1' });
  // The space in the model is dropped, and the app's version follows that of the system.
  expect(await SetSupportID()).toBe('iPhone14,2-iOS-17.1-5.2.0');
  expect(await SetSupportID('v7', 'user1')).toBe('user1-iPhone14,2-iOS-17.1-5.2.0-v7');
  expect(await SetSupportID()).toBe('user1-iPhone14,2-iOS-17.1-5.2.0-v7');
  expect(localStorage.getItem('cy_support_id.string')).toMatch(/^user1-/);
});

// A plain path is taken literally, so its percent sign becomes %25 in the address, while the name
// is decoded where that is possible: "50% off" isn't a valid escape and stays. An address that has
// a scheme is passed on unchanged.
it.each([
  ['/data/user/x%20y.pdf', 'file:///data/user/x%2520y.pdf', 'x y.pdf'],
  ['/data/50% off #1.pdf', 'file:///data/50%25%20off%20%231.pdf', '50% off #1.pdf'],
  ['content://media/7/', 'content://media/7/', 'content'],
])('opens %s', async (path, address, name) => {
  const read = vi.fn(() => Promise.resolve(btoa('text')));
  Device.files.read = read;
  const file = await OpenFile(path);
  expect(read).toHaveBeenCalledWith(address);
  expect([file.name, file.type, file.size]).toEqual([name, 'application/octet-stream', 4]);
});

it("says why a file can't be read, and saves no file outside its folder", async () => {
  Device.files.read = () => Promise.reject(new Error('Gone'));
  await expect(OpenFile('/a')).rejects.toThrow('Error reading file: Gone');
  const save = vi.fn<typeof Device.files.save>();
  Device.files.save = save;
  // Only the last part of a path is kept as the name; ".." leaves nothing usable and becomes
  // "file".
  await SaveBase64File('', '../../databases/keys.db', 'text/plain');
  await SaveBase64File('', '..', 'text/plain');
  expect(save.mock.calls.map(([name]) => name)).toEqual(['keys.db', 'file']);
});

// Failures come as errors or as bare strings, and both are matched by their text.
it.each([
  [new Error('Share canceled'), true],
  ['AbortError', true],
  [new Error('Permission denied'), false],
])('the failure "%s" means that the sheet was closed: %s', async (failure, closed) => {
  Device.share.open = () => Promise.reject(failure);
  const shared = Share('Title', 'Text').then(
    () => true,
    () => false,
  );
  expect(await shared).toBe(closed);
});
