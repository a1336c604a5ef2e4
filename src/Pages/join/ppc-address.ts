/** Where somebody goes after posting: to what they posted, else to their profile, else home. */
export function ppcAddress(redirect_to: string, user_name: string, is_native: boolean): string {
  if (!is_native) return redirect_to || (user_name ? `/profile/${user_name}` : '/');
  // The phone shows a way back home there.
  const [address = '', fragment] = (redirect_to || '/homepage').split('#');
  const joint = address.includes('?') ? '&' : '?';
  return `${address}${joint}back_link=homepage${fragment === undefined ? '' : `#${fragment}`}`;
}

/** First and last name of a full one; further words are dropped. */
export function splitName(full: string): { fname: string; lname: string } {
  const [fname = '', lname = ''] = full.split(' ').filter(Boolean);
  return { fname, lname };
}
