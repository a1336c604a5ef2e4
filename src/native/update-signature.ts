import { ed25519 } from '@noble/curves/ed25519.js';
import { signedText, type UpdatePackage } from '../../contract/native.ts';
import { settings } from '../shared/core/settings';
import { bytesOf } from '../shared/util/bytes';

/** Whether our company signed the bundle. Without a key, no bundle is accepted. */
export function isSigned(update: UpdatePackage, key = settings.updates.publicKey): boolean {
  try {
    return ed25519.verify(bytesOf(update.signature), new TextEncoder().encode(signedText(update)), bytesOf(key));
  } catch {
    return false;
  }
}
