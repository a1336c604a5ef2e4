export type EnvName = 'PROD' | 'DEV' | 'STAGE';

let current: EnvName | undefined;

const named = (): EnvName => current ?? (typeof window !== 'undefined' && window.isDevEv ? 'DEV' : 'PROD');

/** Which back end answers: the one that was set, otherwise the one named by the start page. */
export const Env = {
  setEnv: (name: EnvName): void => void (current = name),
  isDev: (): boolean => named() === 'DEV',
  isProd: (): boolean => named() === 'PROD' && !Env.isLocal(),
  /** Whether the app runs on a developer's own machine. */
  isLocal: (): boolean => typeof window !== 'undefined' && window.isLocalEv,
};

export const { isDev, isProd } = Env;
