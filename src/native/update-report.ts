/*
 * Sends messages through captureMessage, with the details and level nested under extra.
 */
import { captureMessage } from '../shared/core/report';

export const report = (message: string, details?: unknown, level: 'error' | 'warning' = 'error'): void =>
  captureMessage(message, { extra: { details, level } });
