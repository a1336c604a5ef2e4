import passwords from '@zxcvbn-ts/language-common/src/passwords.json' with { loader: 'file' };

export interface PasswordStrength {
  label: 'Weak' | 'OK' | 'Good' | 'Strong';
  hints: string[];
}

const labels = ['Weak', 'Weak', 'OK', 'Good', 'Strong'] as const;

/**
 * How hard a password is to guess. If the estimator can't be loaded, it counts as good; the rules for new passwords
 * still apply.
 */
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
    // A data file with the 50,000 most common passwords.
    fetch(passwords as unknown as string).then((answer) => answer.json() as Promise<string[]>),
  ]);
  return new ZxcvbnFactory({ translations, graphs, dictionary: { passwords: common } });
}
