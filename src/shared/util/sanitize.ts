import DOMPurify, { type Config } from 'dompurify';

/** For texts of the service. They may not bring forms or styles, but keep the attributes that name their parts. */
export const defaultSett: Config = {
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['form', 'input', 'select', 'style', 'textarea'],
  FORBID_ATTR: ['style'],
};

/** Makes markup from outside safe, as a text. For markup that goes into the page, use `cleanHTML`. */
export const Sanitize = (html: string | null | undefined, settings: Config = defaultSett): string =>
  DOMPurify.sanitize(html ?? '', { ...settings, RETURN_TRUSTED_TYPE: false, RETURN_DOM_FRAGMENT: false });

/** Like `Sanitize`, but returns nodes, which don't have to be parsed again. */
export const sanitizedNodes = (html: string | null | undefined, settings: Config = defaultSett): Node =>
  // Most texts have no markup at all, and a list shows hundreds of them.
  html && /[<&]/.test(html)
    ? (DOMPurify.sanitize(html, { ...settings, RETURN_DOM_FRAGMENT: true }) ?? document.createDocumentFragment())
    : document.createTextNode(html ?? '');

/** The text of a piece of markup, without its tags. Encoded tags that it shows as text stay text. */
export const plainText = (html: string | null | undefined): string => sanitizedNodes(html).textContent ?? '';
