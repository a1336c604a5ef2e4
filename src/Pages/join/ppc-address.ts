/** The page to open after posting: the post itself, otherwise the member's profile or the homepage. */
export function ppcAddress(redirect_to: string, user_name: string, is_native: boolean): string {
  if (!is_native) return redirect_to || (user_name ? `/profile/${user_name}` : '/');
  // The parameter adds a link back to the homepage, which the phone app needs.
  const [address = '', fragment] = (redirect_to || '/homepage').split('#');
  const joint = address.includes('?') ? '&' : '?';
  return `${address}${joint}back_link=homepage${fragment === undefined ? '' : `#${fragment}`}`;
}
