import { plainText } from '../util/sanitize';

/** A text of the service, as it was typed: to be changed. */
export const asTyped = (markup: string): string => plainText(markup.replace(/<br\s*\/?>/gi, '\n'));
