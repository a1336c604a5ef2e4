/** Rules for what people type. Each is for the whole input. */
export const Validators = {
  email: /^[\w.-]+@[\w.%-][a-z0-9.-]+\.[a-z]{2,6}$/i,
  /** For typing a password that exists; new ones follow stricter rules. */
  password: /^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)(?=.*[\W_])\S{8,}$/,
  name: /^[a-z '-]+$/i,
  string: /^[\sa-zA-Z\d!-/:=?@[\]|®–—’℠™]+$/,
  city: /^[a-z /.,'-]+$/i,
  street: /^[\sa-zA-Z\d,.#;\\-]+$/,
  aptno: /^[\sa-zA-Z\d#',.;-]*$/,
  // The sign-in page has these rules too: it needs no names of states.
  state:
    /^(A[AEKLPRSZ]|C[AOT]|D[CE]|F[LM]|G[AU]|HI|I[ADLN]|K[SY]|LA|M[ADEHINOPST]|N[CDEHJMVY]|O[HKR]|P[ARW]|RI|S[CD]|T[NX]|UT|V[AIT]|W[AIVY])$/i,
};

/** For names and notes that members give: letters of every language, but nothing that could begin a tag. */
export const globalName = /^(?:[^<>\p{Cc}]|[\n\r\t])*$/u;
export const globalNameMessage = 'Please use only letters, numbers and common punctuation.';

const references: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '\u00a0': '&nbsp;' };

/** Any text as markup that shows it as it stands. */
export const cleanInput = (input: unknown): string =>
  String(input ?? '').replace(/[&<>\u00a0]/g, (sign) => references[sign] ?? sign);
