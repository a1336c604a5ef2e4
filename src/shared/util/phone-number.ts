/** All digits of a typed number, without the country code 1. There may be too few or too many. */
export const phoneDigits = (typed: string): string => typed.replace(/\D/g, '').replace(/^1(?=\d{10})/, '');

/** "(212) 555-0142". An incomplete number is returned unchanged. */
export const showPhone = (number: string): string => number.replace(/^(\d{3})(\d{3})(\d{4})$/, '($1) $2-$3');

/** For members who recognize their number by its last digits: "(•••) ••• - 0142". */
export const maskPhone = (number: string): string => `(•••) ••• - ${number.slice(-4)}`;

export const isPhoneNumber = (digits: string): boolean => /^[2-9]\d{2}[2-9]\d{6}$/.test(digits);
