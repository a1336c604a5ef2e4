export interface Reporter {
  captureException(error: unknown, details?: { extra: Record<string, unknown> }): void;
  captureMessage(message: string, details?: { extra: Record<string, unknown> }): void;
}

export const onConsole: Reporter = {
  captureException: (error, details) => console.error(error, details?.extra ?? ''),
  captureMessage: (message, details) => console.warn(message, details?.extra ?? ''),
};

/** Reports go to the console until a client registers. */
let reporter = onConsole;

export const registerReporter = (other: Reporter): void => void (reporter = other);

/** Never pass a token, a private id or a whole answer. */
export const captureException: Reporter['captureException'] = (...report) => reporter.captureException(...report);
export const captureMessage: Reporter['captureMessage'] = (...report) => reporter.captureMessage(...report);
