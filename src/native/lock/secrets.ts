import { Device } from '../device';
import { hexOf } from '../../shared/util/bytes';

/** The names of the values in the phone's secure store. */
const names = {
  email: 'auth_email',
  /** The member's public id, because an email address can change. */
  member: 'auth_member',
  /** The password behind the PIN, and the one behind biometrics if the prompt can't store it itself. */
  pin_password: 'auth_password',
  bio_password: 'auth_bio_password',
  bio_marker: 'auth_bio_marker',
  pin_digest: 'auth_digest',
  bio_digest: 'auth_bio_digest',
  /** What the PIN is checked against, and the number of wrong PINs in a row. */
  pin: 'auth_pin',
  tries: 'auth_pin_tries',
} as const;
type Name = keyof typeof names;

export const secrets = {
  get: (name: Name): Promise<string | null> => Device.keys.get(names[name]),
  set: (name: Name, value: string): Promise<void> => Device.keys.set(names[name], value),
  remove: (name: Name): Promise<void> => Device.keys.remove(names[name]),
  /** Treats a value that can't be read as missing. */
  find: (name: Name): Promise<string | null> => secrets.get(name).catch(() => null),
  removeAll: async (): Promise<void> =>
    void (await Promise.all(Object.values(names).map((name) => Device.keys.remove(name)))),
};

export const digestOf = async (password: string): Promise<string> =>
  hexOf(await crypto.subtle.digest('SHA-256', new TextEncoder().encode(password)));

export const sameEmail = (email: string, other: string): boolean =>
  email.trim().toLowerCase() === other.trim().toLowerCase();
