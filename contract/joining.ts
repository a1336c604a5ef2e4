import type { DeviceRecord, LoginReply } from './session.ts';

/** The questions of the sign-up, in their order. */
const questions = ['name', 'address', 'birthday', 'phone', 'ssn', 'authques', 'income', 'ccu', 'addtld'] as const;

/** A question, or something that has to be put right before there are any more. */
export type JoinStep = (typeof questions)[number] | 'emailverify' | 'security-check' | 'reverify' | 'revalidate';

/**
 * Whether people whose sign-up has got to `at` can answer a step. They can go back to earlier questions. A state that
 * isn't a question, such as "ofac", allows only the step with the same name, if there is one.
 */
export function isOpen(step: JoinStep, at: string): boolean {
  const order: readonly string[] = questions;
  return step === at || (order.includes(step) && order.indexOf(step) < order.indexOf(at));
}

/** Where joining continues after a step. */
export interface NextStep {
  /** A join screen, "dashboard" for the end, or an address that begins with "http". Without it, the screen decides. */
  next?: string;
  /** The data that the next screen starts with. */
  data?: Record<string, unknown>;
}

/** Where a visitor came from, and where they continue after joining. */
export interface JoinOrigin {
  from?: string;
  redirect?: string;
  key?: string;
  /** The id of the member whose referral link they opened. */
  referredBy?: string;
  content_type?: string;
  planType?: string;
  /** false creates a light account, without a credit report. */
  full?: boolean;
  /** The device's id, for full accounts. */
  did?: string;
}

export interface JoinAddress {
  street: string;
  aptno?: string;
  city: string;
  zip: string;
  state: string;
  /** Accepts the apartment number as it was entered. */
  addrbypass?: boolean;
}

/** The personal details that the credit bureau checks. */
export interface IdentityData extends JoinAddress {
  first_name: string;
  last_name: string;
  /** Month, day and year: digits only. */
  birthday: string;
  ssn: string;
  /** The bureau's own id for the device. */
  bb?: string;
  ns?: boolean;
  testTuError?: string;
}

/** A question from the credit bureau. It is sent back with the answer, but without its texts. */
export interface BureauQuestion {
  id: string;
  questionText: string;
  answers: { id: string; answer: string }[];
  answerChoiceId?: string;
  /** The passcode that the bureau sent, or "NEWPIN" for a new one. */
  userInputAnswer?: string;
}

export interface QuestionSet {
  questions: BureauQuestion[];
  /** Sent back with the answers. */
  key: string;
}

/** Settings for tests. Only the sample service obeys them. */
export interface TestSwitches {
  test?: boolean;
  delay?: number;
  cardUniverse?: string;
  testError?: number;
  testStatus?: string;
  testTuError?: string;
  testVantageScore?: string;
}

/** Facts that decide which last questions are asked. */
export interface JoinDetails {
  /** Enciphered on its way. */
  phoneNumber: string;
  isStudent: boolean;
  hasMortgage: boolean;
  score: number | null;
  /** "Thinfile" for too little credit history. */
  standing: string;
  /** A card in the report about which there are more questions. */
  card: { name: string; dateOpened: string; creditLimit: number | null; currentBalance: number } | null;
}

export interface JoiningCalls {
  signup: {
    /** `agree`: the visitor has agreed to the terms and the privacy policy. */
    data: JoinOrigin & { email: string; agree: boolean; captcha?: string; device?: DeviceRecord };
    answer: NextStep;
  };
  /** Emails a code to an address, for visitors and for members. */
  email_token_send: { data: { email: string; forgotPasswordFlow?: boolean; captcha?: string }; answer: object };
  email_token_verify: { data: { email: string; forgotPasswordFlow?: boolean }; answer: object };
  /** Proves that the address belongs to the visitor. "join-light" is for light accounts. */
  register: { data: EmailProof; answer: NextStep };
  'join-light': { data: EmailProof; answer: NextStep };
  /**
   * Sets the first password, with the code that verified the address. This creates the account and starts a session.
   */
  'update-password-logged': {
    data: JoinOrigin & {
      email: string;
      ecode: string;
      password: string;
      /** Keeps the session until the member signs out. */
      remember?: boolean;
      WitoutCurrentPassword: true;
      captcha?: string;
      group?: string;
    };
    /** `registrationStatus` is set when the visitor had begun to sign up before. */
    answer: LoginReply & { registrationStatus?: string };
  };

  'join-name': { data: { first_name: string; last_name: string }; answer: NextStep };
  'join-address': { data: JoinAddress; answer: NextStep };
  'join-birthday': { data: { birthday: string; captcha?: string }; answer: NextStep };
  'get-user-info': {
    answer: {
      /** Enciphered on its way, and sometimes masked. */
      phoneNumber?: string;
      phoneNumberVerified: boolean;
      phoneNumberVerificationRequired: boolean;
    };
  };
  /** `displayMessage` says why a number can't be changed, or to which of our numbers the member has to text START. */
  phone_send_verify_code: {
    /**
     * `needsHelpFlow` sends the code to the known number of somebody who can't sign in, rather than to a member's new
     * number.
     */
    data: { number: string; needsHelpFlow?: boolean; captcha?: string };
    answer: object;
    refused: { displayMessage: string };
  };
  'verify-phone-code': {
    /** Only `code` is sent when it leads to a change of the email address. */
    data: { phone?: string; code?: string; phoneVerificationToken?: string; captcha?: string };
    /** `next` is "phoneverify" after a wrong code. */
    answer: NextStep;
  };
  /** `allow_report`: the member allows us to get their credit report. */
  'join-ssn': { data: { ssn: string; allow_report: boolean; bb?: string; captcha?: string }; answer: NextStep };
  'get-auth-questions': { data: { ssn?: string }; answer: QuestionSet };
  'join-authques': {
    data: TestSwitches & {
      questions: Omit<BureauQuestion, 'answers' | 'questionText'>[];
      key: string;
      attempts: number;
      did?: string;
      captcha?: string;
    };
    /** More questions, or the next screen. */
    answer: NextStep & Partial<QuestionSet>;
  };
  'join-income': { data: { income: number; college: boolean; checkings: boolean }; answer: NextStep };
  'get-join-details': { answer: JoinDetails };
  'join-ccu': { data: { monthlyp: number; monthlys: number }; answer: NextStep };
  'join-addtld': {
    data: {
      monthly_expenses?: number;
      savings?: number;
      financial_need?: string;
      student: boolean | null;
      checking: boolean | null;
      deposit?: boolean;
      retire?: number;
    };
    answer: { full_user?: boolean; group_id: string };
  };
  update_house_rent: { data: { OwnHome: boolean; MonthlyRent?: number }; answer: object };
  get_card_universe: { answer: { cards: { id: number }[] } };
  'join-reverify': { data: IdentityData & { captcha?: string }; answer: NextStep };
  'join-revalidate': { data: IdentityData & { captcha?: string }; answer: NextStep };
  'join-security-check': { data: { captcha?: string }; answer: NextStep };
  /** The picture as a data URL. */
  save_avatar: { data: { image: string }; answer: { profile_pic: string } };
  /** A user name is refused for the same reasons as in "user-name-check". */
  'update-name': { data: { first_name: string; last_name: string; user_name?: string }; answer: { user_name: string } };
}

interface EmailProof extends JoinOrigin {
  /** The address, or the id of its record. */
  email: string;
  ecode: string;
  forgotPasswordFlow?: boolean;
  needsHelpFlow?: boolean;
  noAccess?: boolean;
  captcha?: string;
}
