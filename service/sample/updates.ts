import { createHash, createPrivateKey, type KeyObject, sign } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { signedText, type UpdatePackage } from '../../contract/native.ts';

/** The updates that the sample offers to phones. A bundle is the built app under its own address. */
export interface Offer {
  /** The newest version of the app in both stores. */
  store?: string;
  label?: string;
  /** "broken" doesn't start, "forged" has somebody else's signature. */
  kind?: 'good' | 'broken' | 'forged';
}

const none = { store: '5.2.0' };
let offer: Offer = none;
export const setOffer = (wanted: Offer): void => void (offer = { ...none, ...wanted });
export const storeVersion = (): string => offer.store ?? none.store;

const folder = join(import.meta.dirname, '../..');

function signingKey(name: 'updates' | 'fields'): KeyObject {
  const [d, x] = ['private', 'public'].map((half) => {
    const keys = JSON.parse(readFileSync(join(folder, `.sample/${half}.json`), 'utf8'));
    return Buffer.from(keys[name], 'base64').toString('base64url');
  });
  return createPrivateKey({ key: { kty: 'OKP', crv: 'Ed25519', d, x }, format: 'jwk' });
}

/**
 * The page of a bundle, with the script that watches whether a new bundle starts. A "broken" one lacks its main script.
 */
export const bundlePage =
  (label: string) =>
  (html: string): string => {
    const watched = html.replace('<head>', '<head><script src="/phone-watch.js"></script>');
    const broken = offer.kind === 'broken' && offer.label === label;
    return broken ? watched.replace('src="main-', 'src="gone-') : watched;
  };

/**
 * The bundle that a phone should install; null if there is none. Only its page is signed: the page names the scripts,
 * and their names contain a hash of their content.
 */
export function newestBundle(running: string, appVersion: string): UpdatePackage | null {
  const { label, kind } = offer;
  if (!label || label === running) return null;
  const content = readFileSync(join(folder, 'dist/index.html'));
  // "v2" is the second build.
  const build = Number(label.replace(/\D/g, ''));
  const update = { label, build, appVersion, checksum: createHash('sha256').update(content).digest('hex') };
  const key = signingKey(kind === 'forged' ? 'fields' : 'updates');
  const signature = sign(null, Buffer.from(signedText(update)), key).toString('base64');
  return { ...update, signature, url: `/updates/${label}/index.html` };
}
