import type { NextStep } from './joining.ts';
import type { LoginReply } from './session.ts';

/**
 * What the client says about a recovery. The service doesn't trust it: it keeps its own record of the steps that were
 * passed in this visit.
 */
export interface RecoveryData {
  from?: string;
  email?: string;
  /** The code that was mailed. */
  ecode?: string;
  forgotPasswordFlow?: boolean;
  needsHelpFlow?: boolean;
  emailChange?: boolean;
}

/** How far a recovery is. The page of lost passwords begins with this. */
export interface RecoveryStep {
  email?: string;
  token?: string;
  /** The next step is a texted code. */
  twofactor?: boolean;
  /** The recovery is for a full member, so the next step is the birthday and the SSN. */
  full?: boolean;
  done?: boolean;
  /** The name of another screen that comes next. */
  next?: string;
}

export interface RecoveryCalls {
  'login-verify-code': {
    data: { email: string; password: string; code: string; remember: boolean; captcha?: string };
    answer: LoginReply;
  };
  /** Needs the password at the sign-in, and the token in a recovery. */
  'resend-auth-sms-code': {
    data: { email: string; password?: string; token?: string; captcha?: string };
    answer: object;
  };

  /** An address that nobody has gets the same answer, so that it doesn't reveal who is a member. */
  'lostpass-start': { data: RecoveryData & { email: string; captcha?: string }; answer: NextStep };
  'send-password-reset-code': {
    data: { email: string; forgotPasswordFlow?: boolean; captcha?: string };
    answer: object;
  };
  /** Checks the mailed code. */
  'lostpass-verify-email': { data: RecoveryData & { noAccess?: boolean; captcha?: string }; answer: RecoveryStep };
  /** Checks the texted code. */
  'lostpass-verify-code': {
    data: RecoveryData & { token?: string; code: string; captcha?: string };
    answer: RecoveryStep;
  };
  'lostpass-verify-identity': {
    data: RecoveryData & { token?: string; birthday: string; ssn: string; captcha?: string };
    answer: RecoveryStep;
  };
  'lostpass-update-password': {
    data: RecoveryData & { token?: string; password: string };
    answer: RecoveryStep;
  };
  /** Checks a mailed link. */
  'lostpass-native-reset': {
    data: { emailId: string; token: string };
    answer: { twofactor?: boolean; fullUser?: boolean; primaryEmail: string };
  };

  'verify-reset-phone': {
    data: RecoveryData & { phone?: string; pcode?: string; changeNumber?: boolean; captcha?: string };
    answer: NextStep;
  };
  'send-reset-phone-code': {
    data: RecoveryData & { password?: string; ssn?: string; birthday?: string; phone?: string; captcha?: string };
    answer: NextStep;
    refused: { displayMessage: string };
  };
  /** Changes the email address after the phone was verified. */
  'email-change': {
    data: {
      emailChange: boolean;
      email: string;
      phoneVerificationToken?: string;
      token: string;
      ssn?: string;
      dobString?: string;
      skipPhone?: boolean;
      captcha?: string;
    };
    answer: NextStep;
  };

  /** Begins to check an identity document, or continues the check that was begun. */
  'get-identity-inquiry': { answer: { inquiryId: string } };
  /** The outcome comes from the identity service, never from the client. */
  'update-verification-status': { data: { inquiryId: string }; answer: NextStep };
  quillpass_send_verify_id_sms: { data: { url: string; phone?: string; email?: string }; answer: object };
}
