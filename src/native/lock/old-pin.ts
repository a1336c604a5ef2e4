import { cbc } from '@noble/ciphers/aes.js';
import { md5 } from '@noble/hashes/legacy.js';
import { concatBytes, utf8ToBytes } from '@noble/hashes/utils.js';
import { bytesOf } from '../../shared/util/bytes';

const begins = 'Salted__';

/** Derives 48 bytes, the key and the start value, from a pass phrase and 8 bytes of salt. */
function derived(phrase: string, salt: Uint8Array): Uint8Array {
  let block = new Uint8Array();
  let all = new Uint8Array();
  while (all.length < 48) {
    block = md5(concatBytes(block, utf8ToBytes(phrase), salt)) as Uint8Array<ArrayBuffer>;
    all = concatBytes(all, block) as Uint8Array<ArrayBuffer>;
  }
  return all;
}

/**
 * Older versions of the app stored the PIN enciphered with itself, sometimes with quotes around it. Returns whether
 * this is the PIN, or null if the text is damaged, so that no PIN could ever match.
 */
export function fitsOldVerifier(text: string, pin: string): boolean | null {
  let bytes: Uint8Array;
  try {
    bytes = bytesOf(text.replace(/^"+|"+$/g, ''));
  } catch {
    return null;
  }
  const whole = bytes.length >= 32 && bytes.length % 16 === 0;
  if (!whole || new TextDecoder().decode(bytes.subarray(0, 8)) !== begins) return null;
  const key = derived(pin, bytes.subarray(8, 16));
  try {
    return new TextDecoder().decode(cbc(key.subarray(0, 32), key.subarray(32)).decrypt(bytes.subarray(16))) === pin;
  } catch {
    return false;
  }
}
