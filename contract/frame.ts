export interface FrameCalls {
  /** Restarts the time limit of the session. */
  session_extend: { answer: { expiresIn: number; canExtend: boolean } };
}
