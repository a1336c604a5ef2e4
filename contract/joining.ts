import type { DeviceRecord, LoginReply } from './session.ts';

/** Where joining goes on after a step. */
export interface NextStep {
  /** A join screen, "dashboard" for the end, or an address that begins with "http". None: the screen decides. */
  next?: string;
  /** What that screen begins with. */
  data?: Record<string, unknown>;
}

/** What a visitor came with, and goes on with once they have joined. */
export interface JoinOrigin {
  from?: string;
  redirect?: string;
  key?: string;
  content_type?: string;
  planType?: string;
  /** false: a light account, without a credit report. */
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
  /** Takes the apartment number as it is. */
  addrbypass?: boolean;
}

/** Who somebody says they are, for the credit bureau. */
export interface IdentityData extends JoinAddress {
  first_name: string;
  last_name: string;
  /** Month, day and year: digits only. */
  birthday: string;
  ssn: string;
  /** The bureau's own mark of the device. */
  bb?: string;
  ns?: boolean;
  testTuError?: string;
}

/** One question of the credit bureau. It goes back with the answer, and without its texts. */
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
  /** Goes back with the answers. */
  key: string;
}

/** Only the sample service honours them. */
export interface TestSwitches {
  test?: boolean;
  delay?: number;
  cardUniverse?: string;
  testError?: number;
  testStatus?: string;
  testTuError?: string;
  testVantageScore?: string;
}

/** What the last questions depend on. */
export interface JoinDetails {
  /** Enciphered on its way. */
  phoneNumber: string;
  isStudent: boolean;
  hasMortgage: boolean;
  score: number | null;
  /** "Thinfile" for too little credit history. */
  standing: string;
  /** A card of the report, about which more is asked. */
  card: { name: string; dateOpened: string; creditLimit: number | null; currentBalance: number } | null;
}

export interface JoiningCalls {
  signup: {
    data: JoinOrigin & { email: string; captcha?: string; device?: DeviceRecord };
    answer: NextStep;
  };
  /** Has a code mailed to an address: for visitors, and for members. */
  email_token_send: { data: { email: string; forgotPasswordFlow?: boolean }; answer: object };
  email_token_verify: { data: { email: string; forgotPasswordFlow?: boolean }; answer: object };
  /** Proves the address. "join-light" is for light accounts. */
  register: { data: EmailProof; answer: NextStep };
  'join-light': { data: EmailProof; answer: NextStep };
  /** Sets the first password, with the code that proved the address. From then on there is an account, and a session. */
  'update-password-logged': {
    data: JoinOrigin & {
      email: string;
      ecode: string;
      password: string;
      WitoutCurrentPassword: true;
      captcha?: string;
      group?: string;
      requestId?: string;
    };
    /** A status when signing up had been begun before. */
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
  /** `displayMessage` says why a number can't be changed, or which of our numbers wants to hear START. */
  phone_send_verify_code: {
    /** `needsHelpFlow`: to the known number of somebody who can't sign in, rather than to a member's new one. */
    data: { number: string; needsHelpFlow?: boolean };
    answer: object;
    refused: { displayMessage: string };
  };
  'verify-phone-code': {
    /** The code alone when it opens the way to another e-mail address. */
    data: { phone?: string; code?: string; phoneVerificationToken?: string; captcha?: string };
    /** "phoneverify" for a wrong code. */
    answer: NextStep;
  };
  'join-ssn': { data: { ssn: string; bb?: string; captcha?: string }; answer: NextStep };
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
  /** A user name is refused as by "user-name-check". */
  'update-name': { data: { first_name: string; last_name: string; user_name?: string }; answer: { user_name: string } };
}

interface EmailProof extends JoinOrigin {
  /** Or the id of its record. */
  email: string;
  ecode: string;
  forgotPasswordFlow?: boolean;
  needsHelpFlow?: boolean;
  noAccess?: boolean;
  captcha?: string;
}
