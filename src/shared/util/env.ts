export type EnvName = 'PROD' | 'DEV' | 'STAGE';

let current: EnvName | undefined;

const named = (): EnvName => current ?? (typeof window !== 'undefined' && window.isDevEv ? 'DEV' : 'PROD');

/** Which back end answers: what was set, else what the start page says. */
export const Env = {
  setEnv: (name: EnvName): void => void (current = name),
  isDev: (): boolean => named() === 'DEV',
  isProd: (): boolean => named() === 'PROD' && !Env.isLocal(),
  /** A build on somebody's own machine. */
  isLocal: (): boolean => typeof window !== 'undefined' && window.isLocalEv,
};

export const { isDev, isProd } = Env;
