import type { Device } from '../device';
import { paused } from './life';
import { element } from './panel';
import { bytesOf } from '../../../shared/util/bytes';

/** The files of this phone, which last until the page is left. */
const content = new Map<string, Blob>();

/** Returns the file at this address. If a file is given, it is stored there first. */
export function stored(address: string, file?: Blob): Blob {
  if (file) content.set(address, file);
  const existing = content.get(address);
  if (!existing) throw new Error(`No such file: ${address}`);
  return existing;
}

export const files: Device['files'] = {
  read: async (address) => stored(address),
  save(name, base64, type) {
    const uri = `file:///cache/${encodeURIComponent(name)}`;
    stored(uri, new Blob([bytesOf(base64)], { type }));
    return Promise.resolve({ path: name, uri });
  },
  view({ uri }, type) {
    const href = URL.createObjectURL(new Blob([stored(uri)], { type }));
    element('a', { href, target: '_blank', rel: 'noopener' }).click();
    return Promise.resolve();
  },
};

export const photos: Device['photos'] = {
  async pick() {
    const input = element('input', { type: 'file', accept: 'image/*' });
    const file = await paused(
      () =>
        new Promise<File | undefined>((resolve) => {
          input.onchange = () => resolve(input.files?.[0]);
          input.oncancel = () => resolve(undefined);
          input.click();
        }),
    );
    if (!file) return null;
    const path = `file:///photos/${encodeURIComponent(file.name)}`;
    stored(path, file);
    return { format: file.type.replace('image/', ''), path };
  },
};
