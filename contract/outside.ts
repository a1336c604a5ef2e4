/** What stands in for outside services while there are no keys for them. */
export interface OutsideCalls {
  /** Good for one request. */
  'GET /captcha-token': { answer: { token: string } };
  /** What went wrong in the app. */
  'POST /reports': { data: { kind: string; text: string; extra: Record<string, unknown> }; answer: object };
}
