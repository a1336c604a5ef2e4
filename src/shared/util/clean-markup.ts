import DOMPurify from 'dompurify';

const settings = {
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['form', 'style'],
  FORBID_ATTR: ['style'],
  RETURN_DOM_FRAGMENT: true as const,
};

/** The one place where markup that comes as text gets into a page. */
export const cleanMarkup = (html: string): DocumentFragment | '' => DOMPurify.sanitize(html, settings) ?? '';
