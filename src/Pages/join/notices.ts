import { settings } from '../../shared/core/settings';
import { counted } from '../../shared/util/numbers';

/** What the buttons and links of a notice can do. The screen has a method for each. */
export type NoticeDeed = 'GoHome' | 'RetryPersona' | 'Register' | 'ResumeScreen' | 'LogOut' | 'Back';

export interface Notice {
  heading?: string;
  /** May contain markup. */
  text: string;
  button?: { label: string; run: NoticeDeed };
  /** A link for the last words of the text. */
  link?: { label: string; run: NoticeDeed; after: string };
  /** Also shows "Log Out" beside the button, in the phone app. */
  with_logout?: true;
}

export interface NoticeFacts {
  days?: number;
  repull_fail_id?: string;
  ofac_url?: string;
  /** Whether there is an account, and whether it has a paid plan. */
  member?: boolean;
  premium?: boolean;
}

const escaped = (text: string): string => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);

const bureauPhone = '<a href="tel:+18009168800">(800) 916-8800</a>';
const secured = '<a href="/credit-cards/secured">applying for a secured credit card</a>';
const identity = 'Identity Verification Failure';
const gap = '<br><br>';
const support = (): string => `<a href="mailto:${settings.support}">${settings.support}</a>`;

function sanctions({ ofac_url, member, premium }: NoticeFacts): string {
  const list = "on the sanctions list of the U.S. Treasury's Office of Foreign Assets Control (OFAC).";
  const details = /^https?:/.test(ofac_url ?? '')
    ? `<br><a href="${escaped(ofac_url ?? '')}">View details at OFAC's website</a>.`
    : '';
  if (!member)
    return `Unfortunately, we are unable to complete your registration as your data has matched a record ${list}${details}`;
  const frozen = premium
    ? 'We regret to inform you that we need to freeze your account and cancel your premium subscription.'
    : 'As a result, we will need to freeze your account.';
  return `Unfortunately, your data has been matched with a record ${list}${details}${gap}${frozen} If you believe this is an error, please contact our support team at ${support()} and explain why your information does not match what is on the OFAC website.`;
}

const register = { label: 'Continue', run: 'Register' } as const;

const notices: Record<string, (facts: NoticeFacts) => Notice> = {
  no_vantage_score: ({ days }) => ({
    text: `It appears that you do not have enough credit history to get a credit report and score. To begin or expedite credit-building efforts, we recommend ${secured}.${days ? `${gap}Lenders report once a month, so you can ask again in ${counted(days, 'day')}. We will send you a reminder.` : ''}`,
  }),
  ofac: (facts) => ({ text: sanctions(facts) }),
  request_running: () => ({
    text: "We're already processing this request. Please make sure you don't have multiple sessions and refresh the page after a few minutes.",
  }),
  tu_technical_difficulty: () => ({
    text: "Unfortunately TransUnion has some difficulty returning your credit score and credit report at the moment. However, we'll keep checking and let you know as soon as your credit score is available.",
  }),
  tu_error: () => ({
    text: 'Unfortunately, TransUnion seems to be having some internal issue and is returning an unknown error. This should usually go away in a few hours. Please come back and try again later.',
  }),
  incorrect: ({ days }) => ({
    text: `TransUnion is unable to verify your information. If you believe this is a mistake, please call them at ${bureauPhone}. If you are new to credit, you may want to consider ${secured} to begin building your credit history.${days ? `${gap}You can try again in ${counted(days, 'day')}. We will send you a reminder.` : ''}`,
  }),
  requested_score_suppressed: () => ({
    text: `Unfortunately, your <a href="/edu/suppressed-credit-report/23483">credit file has been suppressed</a>. Please contact TransUnion at ${bureauPhone} to resolve the issue.${gap}However, we'll keep checking and let you know as soon as your credit score is available.`,
  }),
  too_many_registration_attempts: ({ days = 30 }) => ({
    text: `Unfortunately, we could not locate your TransUnion credit report based on the information you provided. According to their policy you won't be able to retry for another ${counted(days, 'day')} but don't worry we will send you a reminder as soon as you are eligible to try again.`,
  }),
  identity_blocked: () => ({
    heading: identity,
    text: 'Apologies, but you cannot access this account due to multiple failed attempts to verify your identity.',
    button: { label: 'OK', run: 'GoHome' },
  }),
  identity_failed: () => ({
    heading: identity,
    text: 'Apologies, but we could not successfully verify your identity. Please try again.',
    button: { label: 'Try Again', run: 'RetryPersona' },
  }),
  too_many_phone_codes: () => ({
    heading: 'Too Many Incorrect Verification Attempts',
    text: 'You have entered an incorrect phone verification code too many times. For your security please try again in 24 hours.',
  }),
  too_many_authentication_tries: ({ days = 7 }) => ({
    heading: identity,
    text: `Sorry, we cannot allow you to proceed as you have failed to verify your identity too many times in the last ${counted(days, 'day')}.`,
  }),
  no_recovery: () => ({
    heading: identity,
    text: "Unfortunately, we cannot help you further since you don't have access to your email, don't remember your password and don't have a registered cellphone number. Please",
    link: { label: 'create a new account', run: 'Register', after: '.' },
  }),
  Box_A29: () => ({
    heading: 'New Account Needed',
    text: 'Since we cannot verify your account, you will have to create a new Quillfin account to use our services.',
    button: register,
  }),
  Box_A29B: () => ({
    heading: 'New Account Needed',
    text: "Since you don't know the email or phone number associated with this account, you will have to create a new Quillfin account to use our services.",
    button: register,
  }),
  too_many_emails: () => ({
    heading: identity,
    text: `There are already too many emails associated with this account. For help recovering your account, please contact our support team at ${support()}.`,
  }),
  report_not_found: ({ repull_fail_id = '' }) => ({
    text: `Unfortunately TransUnion is still unable to find your credit report. Please email us at ${support()} and include the following “<b>${escaped(repull_fail_id)}</b>” in your email, so that we can help resolve the issue. We apologize for the inconvenience.`,
  }),
  welcomeback: () => ({
    text: "Oops. It looks like you did not finish signing-up last time you were here. Let's pick up where you left off.",
    button: { label: 'Continue', run: 'ResumeScreen' },
    with_logout: true,
  }),
  invite: () => ({
    heading: 'Oops…',
    text: "To respond to this invite, you must complete the account registration process. Don't worry, it's free.",
    button: { label: "Let's Do It", run: 'ResumeScreen' },
    with_logout: true,
  }),
  business_email: ({ member }) => ({
    heading: 'Email Address',
    text: `Sorry, but this email is associated with a business account that does not have access to free credit scores and reports.${gap}Please`,
    link: {
      ...(member ? ({ label: 'logout', run: 'LogOut' } as const) : ({ label: 'click here', run: 'Back' } as const)),
      after: ' and register with a different email address.',
    },
  }),
};

/** Unknown types get the notice for errors of the credit bureau: in that case, the member can't continue either. */
export const noticeFor = (type: string, facts: NoticeFacts): Notice =>
  (notices[type] ?? notices['tu_error'] ?? (() => ({ text: '' })))(facts);
