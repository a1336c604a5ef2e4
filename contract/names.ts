/** For names and notes that members enter: letters of every language, but nothing that could begin a tag. */
export const globalName = /^(?:[^<>\p{Cc}]|[\n\r\t])*$/u;
export const globalNameMessage = 'Please use only letters, numbers and common punctuation.';

/** Marks that many people leave out in "Joe's", "T-Mobile", "AT&T" and "Café". iPhones type "Joe’s". */
const marks = `'’&\\u0300-\\u036f-`;
const [anyMark, markOrSpace] = [new RegExp(`[${marks}]+`, 'g'), new RegExp(`[\\s${marks}]+`, 'g')];

/** A text for searching. Removing the "&" from "Bath & Beyond" leaves two spaces, which become one. */
export const comparable = (text: string): string =>
  text.toLowerCase().normalize('NFD').replace(anyMark, '').replace(/\s+/g, ' ');

/** The key by which a name is found again, however it is spelled: "T-Mobile" is also written "T Mobile". */
export const normalized = (name: string): string => name.toLowerCase().normalize('NFD').replace(markOrSpace, '');
