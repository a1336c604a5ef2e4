/** Rules for what people type. Each is for the whole input. */
export const Validators = {
  email: /^[\w.-]+@[\w.%-][a-z0-9.-]+\.[a-z]{2,6}$/i,
  /** For typing a password that exists; new ones follow stricter rules. */
  password: /^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)(?=.*[\W_])\S{8,}$/,
};
