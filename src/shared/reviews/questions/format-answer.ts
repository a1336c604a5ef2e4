const empty_paragraph = /<p>(?:\s|&nbsp;)*<\/p>/g;
const breaks = /(?:(?:[^\S\n]*<p>\s*<br\s*\/?>\s*<\/p>)|(?:\s*<br\s*\/?>)){2,}/g;
const list = /<ul\b[^>]*>.*?<\/ul>/gis;
const shaved = /<span\s+class="js-shave-char cursor-pointer"[^>]*>.*?<\/span>/gis;

/**
 * Removes leftovers of editing from an answer: empty paragraphs, repeated line breaks and old "show more" buttons. One empty
 * line stays between lines of plain text, because people separate their paragraphs that way.
 */
export const FormatAnswer = (html: string): string =>
  html
    .replace(empty_paragraph, '')
    .replace(breaks, (run) => (run.includes('<p>') ? '' : '<br><br>'))
    .replace(list, (part) => part.replace(shaved, ''));
