import DOMPurify, { type Config } from 'dompurify';

/** For texts of the service: they bring neither forms nor a look of their own, but keep what names their parts. */
export const defaultSett: Config = {
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['form', 'input', 'select', 'style', 'textarea'],
  FORBID_ATTR: ['style'],
};

/** Markup from outside as a text that can't do harm. What goes into the page itself goes through `cleanHTML`. */
export const Sanitize = (html: string | null | undefined, settings: Config = defaultSett): string =>
  DOMPurify.sanitize(html ?? '', { ...settings, RETURN_TRUSTED_TYPE: false, RETURN_DOM_FRAGMENT: false });

/** The same as nodes, which need no second reading. */
export const sanitizedNodes = (html: string | null | undefined, settings: Config = defaultSett): Node =>
  // Most texts have no markup at all, and a list shows hundreds of them.
  html && /[<&]/.test(html)
    ? (DOMPurify.sanitize(html, { ...settings, RETURN_DOM_FRAGMENT: true }) ?? document.createDocumentFragment())
    : document.createTextNode(html ?? '');

/** What a text with markup says. What it shows as text, encoded tags included, stays text. */
export const plainText = (html: string | null | undefined): string => sanitizedNodes(html).textContent ?? '';
