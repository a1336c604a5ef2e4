export const noIdentity = "That birthday and these digits don't match your account. Please check both.";
export const tooManyTries =
  'You have provided incorrect information too many times. For your security please try again in 24 hours.';
