/** For names and notes that members enter: letters of every language, but nothing that could begin a tag. */
export const globalName = /^(?:[^<>\p{Cc}]|[\n\r\t])*$/u;
export const globalNameMessage = 'Please use only letters, numbers and common punctuation.';

/**
 * A name or text for comparing. Many people leave out the marks in "Joe's", "T-Mobile", "AT&T" and "Café"; iPhones type
 * "Joe’s".
 */
export const comparable = (text: string): string =>
  text
    .toLowerCase()
    .normalize('NFD')
    .replace(/['’&\p{M}-]/gu, '')
    // Without the "&" in "Bath & Beyond", there are two spaces.
    .replace(/\s+/g, ' ');
