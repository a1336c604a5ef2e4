/** For names and notes that members enter: letters of every language, but nothing that could begin a tag. */
export const globalName = /^(?:[^<>\p{Cc}]|[\n\r\t])*$/u;
export const globalNameMessage = 'Please use only letters, numbers and common punctuation.';
