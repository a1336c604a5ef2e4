export interface FrameCalls {
  /** The session's time begins anew. */
  session_extend: { answer: { expiresIn: number; canExtend: boolean } };
}
