/** Names the page after the chosen kind of insurer. null keeps the usual name, because nothing is chosen. */
export function nameBySwitch(chosen: readonly string[]): string | null {
  const [only] = chosen;
  if (!only) return null;
  if (chosen.length > 1 || only === 'ic') return 'Insurance Companies';
  return only === 'ib' ? 'Insurance Agents' : 'Insurance Providers';
}
