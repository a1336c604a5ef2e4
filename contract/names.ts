/** For names and notes that members enter: letters of every language, but nothing that could begin a tag. */
export const globalName = /^(?:[^<>\p{Cc}]|[\n\r\t])*$/u;
export const globalNameMessage = 'Please use only letters, numbers and common punctuation.';

/**
 * What many people leave out or spell differently in "Joe's", "T-Mobile", "J.Crew", "Lee, Inc.", "Café", "AT&T" and "Bath
 * and Beyond". iPhones type "Joe’s". Points and commas in amounts stay.
 */
const optional = String.raw`(?<=\s)and(?!\S)|['’&\u0300-\u036f-]|[.,](?!\d)`;
const [anyOptional, optionalOrSpace] = [new RegExp(optional, 'g'), new RegExp(`(?:${optional}|\\s)+`, 'g')];

/** A text for searching. Removing the "&" from "Bath & Beyond" leaves two spaces, which become one. */
export const comparable = (text: string): string =>
  text.toLowerCase().normalize('NFD').replace(anyOptional, '').replace(/\s+/g, ' ');

/** The words of a search, in the same form. */
export const searchWords = (text: string): string[] => comparable(text).split(' ').filter(Boolean);

/** The key by which a name is found again, however it is spelled: "T-Mobile" is also written "T Mobile". */
export const normalized = (name: string): string => name.toLowerCase().normalize('NFD').replace(optionalOrSpace, '');
