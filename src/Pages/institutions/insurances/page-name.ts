/** The page is named after who is shown, companies or agents. Without a choice it keeps its name. */
export function nameBySwitch(chosen: readonly string[]): string | null {
  const [only] = chosen;
  if (!only) return null;
  if (chosen.length > 1 || only === 'ic') return 'Insurance Companies';
  return only === 'ib' ? 'Insurance Agents' : 'Insurance Providers';
}
