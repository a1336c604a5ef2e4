/** The address that somebody may have meant who typed "maya@gmial.com". Without the checker's code there is none. */
export async function suggestEmail(address: string): Promise<string | null> {
  try {
    const { default: checker } = await import('@zootools/email-spell-checker');
    // Not by the ending alone: ".test" is no slip of ".net".
    return checker.run({ email: address, topLevelThreshold: -1 })?.full ?? null;
  } catch {
    return null;
  }
}
