/** The ten digits of what was typed, without the country's own 1. */
export const phoneDigits = (typed: string): string =>
  typed
    .replace(/\D/g, '')
    .replace(/^1(?=\d{10})/, '')
    .slice(0, 10);

/** "(212) 555-0142"; what isn't a whole number stays as it is. */
export const showPhone = (number: string): string => number.replace(/^(\d{3})(\d{3})(\d{4})$/, '($1) $2-$3');

/** For who knows their own number by its end: "(•••) ••• - 0142". */
export const maskPhone = (number: string): string => `(•••) ••• - ${number.slice(-4)}`;

export const isPhoneNumber = (digits: string): boolean => /^[2-9]\d{2}[2-9]\d{6}$/.test(digits);
