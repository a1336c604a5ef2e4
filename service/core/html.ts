/** Escapes a text for HTML, because pages also show texts that people have typed. */
export const escapeHtml = (text: string): string => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);
