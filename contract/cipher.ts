import { gcm } from '@noble/ciphers/aes.js';
import { x25519 } from '@noble/curves/ed25519.js';
import { hkdf } from '@noble/hashes/hkdf.js';
import { sha256 } from '@noble/hashes/sha2.js';

/**
 * Enciphered values begin with one of these: `FIELD` for the key of the visit, `SEALED` when only the service's private
 * key can open the value.
 */
export const FIELD = 'qf1.';
export const SEALED = 'qf2.';

const nonceLength = 12;
const keyLength = 32;

/** Enciphers a text with a key that both sides hold. */
export const encipher = (key: string, text: string): string => FIELD + lock(fromBase64(key), text);
export const decipher = (key: string, value: string): string => unlock(fromBase64(key), value.slice(FIELD.length));

/** Only the holder of the private key can open the result. Not even the sender can. */
export function seal(publicKey: string, text: string): string {
  const { secretKey, publicKey: sender } = x25519.keygen();
  return `${SEALED}${toBase64(sender)}.${lock(sharedKey(secretKey, fromBase64(publicKey)), text)}`;
}

export function unseal(privateKey: string, value: string): string {
  const [sender = '', locked = ''] = value.slice(SEALED.length).split('.');
  return unlock(sharedKey(fromBase64(privateKey), fromBase64(sender)), locked);
}

const sharedKey = (own: Uint8Array, other: Uint8Array): Uint8Array =>
  hkdf(sha256, x25519.getSharedSecret(own, other), undefined, undefined, keyLength);

function lock(key: Uint8Array, text: string): string {
  const nonce = crypto.getRandomValues(new Uint8Array(nonceLength));
  const locked = gcm(key, nonce).encrypt(new TextEncoder().encode(text));
  return toBase64(Uint8Array.of(...nonce, ...locked));
}

function unlock(key: Uint8Array, locked: string): string {
  const bytes = fromBase64(locked);
  return new TextDecoder().decode(gcm(key, bytes.subarray(0, nonceLength)).decrypt(bytes.subarray(nonceLength)));
}

export const toBase64 = (bytes: Uint8Array): string =>
  btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));

const fromBase64 = (text: string): Uint8Array => Uint8Array.from(atob(text), (sign) => sign.charCodeAt(0));
