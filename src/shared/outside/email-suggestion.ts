/** Suggests a correction for typos such as "maya@gmial.com". Returns null if the checker's code can't be loaded. */
export async function suggestEmail(address: string): Promise<string | null> {
  try {
    const { default: checker } = await import('@zootools/email-spell-checker');
    // Doesn't correct the top-level domain alone: ".test" isn't a typo of ".net".
    return checker.run({ email: address, topLevelThreshold: -1 })?.full ?? null;
  } catch {
    return null;
  }
}
