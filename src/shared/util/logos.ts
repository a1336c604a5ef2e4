/** The next address to try for a missing logo; null if there is none. */
export function nextLogo(address: string): string | null {
  if (address.endsWith('.jpeg')) return address.replace(/jpeg$/, 'png');
  if (address.endsWith('.png'))
    return address.replace(/png$/, 'svg').replace('/investing/icons/', '/investing/logos/T/');
  return null;
}
