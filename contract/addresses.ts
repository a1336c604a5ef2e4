/** Addresses that the service answers itself. At all others it serves the app. */
export const serviceAddresses = ['/quillfin/**', '/media/**', '/txn/**', '/r', '/pixel.png', '/mobile.png'];

/**
 * Turns an address pattern into a regular expression. "/accounts/:id" matches "/accounts/7" and captures the id,
 * "/banks/**" matches "/banks" and everything below it, and a single star matches any text without a slash.
 */
export const addressPattern = (pattern: string): RegExp =>
  new RegExp(
    `^${pattern.replace(/\/\*\*|\*/g, (star) => (star === '*' ? '[^/]+' : '(/.*)?')).replace(/:(\w+)/g, '(?<$1>[^/]+)')}$`,
  );
