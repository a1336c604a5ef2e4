import { gcm } from '@noble/ciphers/aes.js';
import { x25519 } from '@noble/curves/ed25519.js';
import { hkdf } from '@noble/hashes/hkdf.js';
import { sha256 } from '@noble/hashes/sha2.js';

/** What begins like this is enciphered: with the visit's key, or for the service's private key alone. */
export const FIELD = 'qf1.';
export const SEALED = 'qf2.';

const nonceLength = 12;
const keyLength = 32;

/** Both sides hold `key`. */
export const encipher = (key: string, text: string): string => FIELD + lock(fromBase64(key), text);
export const decipher = (key: string, value: string): string => unlock(fromBase64(key), value.slice(FIELD.length));

/** Only who has the private key can open it, so not even the sender. */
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
