import { ed25519 } from '@noble/curves/ed25519.js';
import { signedText, type UpdatePackage } from '../../contract/native.ts';
import { settings } from '../shared/core/settings';

const bytes = (base64: string): Uint8Array => Uint8Array.from(atob(base64), (sign) => sign.charCodeAt(0));

/** Whether our company signed the bundle. Without a key, no bundle is accepted. */
export function isSigned(update: UpdatePackage, key = settings.updates.publicKey): boolean {
  try {
    return ed25519.verify(bytes(update.signature), new TextEncoder().encode(signedText(update)), bytes(key));
  } catch {
    return false;
  }
}
