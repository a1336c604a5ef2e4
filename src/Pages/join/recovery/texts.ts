export const noIdentity = "That birthday and these digits don't match your account. Please check both.";
/** It took too long, the account has a new password, or the mailed link was opened in another browser. */
export const startAgain = 'This request is no longer valid. Please start again.';
export const tooManyTries =
  'You have provided incorrect information too many times. For your security please try again in 24 hours.';
