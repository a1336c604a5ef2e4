/** What the service answers itself. Under all other addresses it hands out the app. */
export const serviceAddresses = ['/quillfin/**', '/media/**', '/txn/**', '/r', '/pixel.png', '/mobile.png'];

/** "/accounts/:id" fits "/accounts/7" and finds the id; "/banks/**" fits all that begins with "/banks", "/best-*" one part. */
export const addressForm = (form: string): RegExp =>
  new RegExp(
    `^${form.replace(/\/\*\*|\*/g, (star) => (star === '*' ? '[^/]+' : '(/.*)?')).replace(/:(\w+)/g, '(?<$1>[^/]+)')}$`,
  );
