/** Rules for what people type. Each is for the whole input. */
export const Validators = {
  /** The code that we mail proves the rest. */
  email: /^[^\s@<>]+@[^\s@<>.]+(?:\.[^\s@<>.]+)+$/,
  /** For existing passwords; new ones follow stricter rules. */
  password: /^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)(?=.*[\W_])\S{8,}$/,
  /** Phones type the curly apostrophe. */
  name: /^[\p{L}\p{M} .'’-]+$/u,
  string: /^[\sa-zA-Z\d!-/:=?@[\]|®–—’℠™]+$/,
  city: /^[\p{L}\p{M} /.,'’-]+$/u,
  street: /^[\s\p{L}\p{M}\d,.#;/\\'’-]+$/u,
  aptno: /^[\sa-zA-Z\d#',.;-]*$/,
  // The list of state names would be too large for the sign-in page, which loads these rules too.
  state:
    /^(A[AEKLPRSZ]|C[AOT]|D[CE]|F[LM]|G[AU]|HI|I[ADLN]|K[SY]|LA|M[ADEHINOPST]|N[CDEHJMVY]|O[HKR]|P[ARW]|RI|S[CD]|T[NX]|UT|V[AIT]|W[AIVY])$/i,
};

export { globalName, globalNameMessage } from '../../../contract/names.ts';

const references: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '\u00a0': '&nbsp;' };

/** Escapes a text, so that markup shows it exactly as it is. */
export const cleanInput = (input: unknown): string =>
  String(input ?? '').replace(/[&<>\u00a0]/g, (sign) => references[sign] ?? sign);
