/** Rules for what people type. Each is for the whole input. */
export const Validators = {
  email: /^[\w.-]+@[\w.%-][a-z0-9.-]+\.[a-z]{2,6}$/i,
  /** For typing a password that exists; new ones follow stricter rules. */
  password: /^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)(?=.*[\W_])\S{8,}$/,
  name: /^[a-z '-]+$/i,
  city: /^[a-z /.,'-]+$/i,
  street: /^[\sa-z\d,.#;\\-]+$/i,
  aptno: /^[\sa-z\d#',.;-]*$/i,
  state:
    /^(A[AELKSZRP]|C[AOT]|D[CE]|F[LM]|G[AU]|HI|I[ADLN]|K[SY]|LA|M[ADEHINOPST]|N[CDEHJMVY]|O[HKR]|P[AWR]|RI|S[CD]|T[NX]|UT|V[AIT]|W[AIVY])$/i,
};
