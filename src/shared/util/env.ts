export type EnvName = 'PROD' | 'DEV' | 'STAGE';

let current: EnvName = 'PROD';

/** Which back end answers: the start says so. */
export const Env = {
  setEnv: (name: EnvName): void => void (current = name),
  isDev: (): boolean => current === 'DEV',
  isProd: (): boolean => current === 'PROD' && !Env.isLocal(),
  /** A build on somebody's own machine. */
  isLocal: (): boolean => typeof window !== 'undefined' && window.isLocalEv,
};

export const { isDev, isProd } = Env;
