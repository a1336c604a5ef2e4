import { plainText } from '../util/sanitize';

/** Turns a text from the service back into what the member typed, so that they can edit it. */
export const asTyped = (markup: string): string => plainText(markup.replace(/<br\s*\/?>/gi, '\n'));
