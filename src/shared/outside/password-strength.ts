import passwords from '@zxcvbn-ts/language-common/src/passwords.json' with { loader: 'file' };

export interface PasswordStrength {
  label: 'Weak' | 'OK' | 'Good' | 'Strong';
  hints: string[];
}

const labels = ['Weak', 'Weak', 'OK', 'Good', 'Strong'] as const;

/** How hard a password is to guess. Without the estimator it passes as good: the rule for new passwords still holds. */
export async function passwordStrength(password: string): Promise<PasswordStrength> {
  try {
    const { score, feedback } = (await (estimator ??= load())).check(password);
    return { label: labels[score], hints: [feedback.warning, ...feedback.suggestions].filter((hint) => hint !== null) };
  } catch {
    estimator = undefined;
    return { label: 'Good', hints: [] };
  }
}

let estimator: ReturnType<typeof load> | undefined;

async function load() {
  const [{ ZxcvbnFactory }, { default: translations }, { default: graphs }, common] = await Promise.all([
    import('@zxcvbn-ts/core'),
    import('@zxcvbn-ts/language-en/dist/translations'),
    import('@zxcvbn-ts/language-common/src/adjacencyGraphs.json'),
    // Data, not code: 50,000 passwords that are tried first.
    fetch(passwords as unknown as string).then((answer) => answer.json() as Promise<string[]>),
  ]);
  return new ZxcvbnFactory({ translations, graphs, dictionary: { passwords: common } });
}
