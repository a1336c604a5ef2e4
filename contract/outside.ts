/** Calls that replace outside services as long as there are no keys for them. */
export interface OutsideCalls {
  /** The token is valid for one request. */
  'GET /captcha-token': { answer: { token: string } };
  /** Reports an error in the app. */
  'POST /reports': { data: { kind: string; text: string; extra: Record<string, unknown> }; answer: object };
}
