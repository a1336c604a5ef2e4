/**
 * Holds the legal texts of the app as plain data, and turns a key that may be missing or unknown
 * into one that has a document. Each document is a title with sections, and a section may carry
 * one link, see, which leads either to an entry of documents by its key or to a page by its
 * address. Keys in links are checked against LegalKey, while the ids of sections are ordinary
 * strings. legalKey falls back to the terms, so its result can be used to look up documents
 * directly.
 */
export interface LegalSection {
  /**
   * Names the section within its document, where it must be unique. Links repeat it as a plain
   * string that the compiler doesn't check, so renaming one takes a search: terms points to
   * 'what-we-use-it-for' in privacy, and payment points to 'ending' in terms.
   */
  id: string;
  title: string;
  /**
   * Plain text without markup; a link belongs in see.
   */
  text: string;
  /** A link to another document, to one of its sections, or to another page. */
  see?: { key: LegalKey; id?: string } | { address: string; id?: string; text: string };
}

export interface LegalDocument {
  title: string;
  /**
   * Being readonly, one array can serve several documents, as privacy does below.
   */
  sections: readonly LegalSection[];
}

/** The switch that forbids the sale of a member's data. */
const privacyChoice = { address: '/settings/private-info', id: 'privacy-choice', text: 'Your Privacy Choices' };

/**
 * Both 'privacy' and 'privacy-old' use this array, so an edit here shows under both titles. The
 * type annotation is needed for see: without it, key would be inferred as string, which doesn't
 * fit LegalKey.
 */
const privacy: readonly LegalSection[] = [
  {
    id: 'what-we-collect',
    title: 'What we collect',
    text: 'What you enter, what your linked accounts and your credit report say, and how you use the app.',
  },
  {
    id: 'what-we-use-it-for',
    title: 'What we use it for',
    text: 'To show you your finances, to alert you, and to find offers that fit you. Nothing else needs your data.',
  },
  {
    id: 'sharing',
    title: 'Who else sees it',
    text: 'Companies that work for us, under contract, and whoever the law requires. You decide whether your data may be sold or shared.',
    see: { key: 'ccpa' },
  },
  {
    id: 'your-choices',
    title: 'Your choices',
    text: 'You can see, correct and delete your data in the settings, and decide there whether it may be sold or shared.',
    see: privacyChoice,
  },
];

/** Placeholder texts until the company provides its own. */
export const documents = {
  terms: {
    title: 'Terms of Service',
    sections: [
      {
        id: 'the-service',
        title: 'The service',
        text: 'Quillfin shows you your money, your credit and what can be done about both. It is not a bank, and gives no legal or tax advice.',
      },
      {
        id: 'your-account',
        title: 'Your account',
        text: 'Keep your password to yourself. Whatever is done with it counts as done by you, until you tell us that somebody else has it.',
      },
      {
        id: 'your-data',
        title: 'Your data',
        text: 'It stays yours. Our privacy policy says what we do with it.',
        see: { key: 'privacy', id: 'what-we-use-it-for' },
      },
      {
        id: 'paid-plans',
        title: 'Paid plans',
        text: 'Their prices, and how to cancel them, are in the payment terms.',
        see: { key: 'payment' },
      },
      {
        id: 'ending',
        title: 'Ending it',
        text: 'You can close your account at any time. We may close it when these terms are broken, and tell you why.',
      },
    ],
  },
  privacy: { title: 'Tellurin Privacy Policy', sections: privacy },
  'privacy-old': { title: 'Privacy Policy', sections: privacy },
  prequal: {
    title: 'Pre-qualification Terms',
    sections: [
      {
        id: 'soft-inquiry',
        title: 'A look that leaves no trace',
        text: 'To see which offers you may get, we ask a credit bureau. This does not affect your score.',
      },
      {
        id: 'no-promise',
        title: 'No promise',
        text: 'The lender decides when you apply, and may then ask the bureau in a way that others can see.',
      },
    ],
  },
  'e-consent': {
    title: 'E-Consent',
    sections: [
      {
        id: 'electronic-documents',
        title: 'Documents on your screen',
        text: 'You agree to get notices and documents by email or in the app, in place of paper.',
      },
      {
        id: 'withdrawing',
        title: 'Changing your mind',
        text: 'Contact support. Parts of the service need this consent.',
      },
    ],
  },
  ccpa: {
    title: 'Tellurin California Privacy Notice',
    sections: [
      {
        id: 'your-rights',
        title: 'Your rights',
        text: 'If you live in California, you can ask what we know about you, have it corrected or deleted, and forbid its sale. Nobody is treated worse for it.',
      },
      {
        id: 'how-to-ask',
        title: 'How to ask',
        text: 'In the settings under "Private Info", or by writing to our support.',
        see: privacyChoice,
      },
    ],
  },
  'cookie-policy': {
    title: 'Cookie Policy',
    sections: [
      {
        id: 'needed',
        title: 'Those we need',
        text: 'They keep you signed in, and keep others out.',
      },
      {
        id: 'others',
        title: 'Others',
        text: 'They tell us which parts of the app are used. Your browser can refuse them.',
      },
    ],
  },
  guidelines: {
    title: 'Community Guidelines',
    sections: [
      {
        id: 'your-own-words',
        title: 'Your own words',
        text: 'Write about what you know yourself. Reviews that were paid for, or copied from somebody else, are removed.',
      },
      {
        id: 'respect',
        title: 'Respect',
        text: 'Criticize companies and opinions, not people. Don’t post what would let others find or harm somebody.',
      },
    ],
  },
  accessibility: {
    title: 'Accessibility',
    sections: [
      {
        id: 'what-we-do',
        title: 'What we do',
        text: 'Every page can be used with a keyboard and with a screen reader, and follows the text size and the colors that you have chosen.',
      },
      {
        id: 'tell-us',
        title: 'Something doesn’t work?',
        text: 'Please tell us which page it is, and what you use to read it.',
        see: { address: '/settings/feedback', text: 'Feedback' },
      },
    ],
  },
  payment: {
    title: 'Payment Terms',
    sections: [
      {
        id: 'renewal',
        title: 'Renewal',
        text: 'A paid plan renews automatically, for the time and at the price that you agreed to, until you end it.',
      },
      {
        id: 'ending-a-plan',
        title: 'Ending a plan',
        text: 'You can end it at any time. It then runs to the end of what is paid. Within 30 days of paying for a year you can have your money back: write to our support.',
        see: { key: 'terms', id: 'ending' },
      },
    ],
  },
  advertising: {
    title: 'Offers & Advertising',
    sections: [
      {
        id: 'advertisers',
        title: 'Who pays us',
        text: 'Banks, lenders and insurers whose offers are marked "Sponsored". They pay us when you apply, or when you become their customer. That can decide where an offer appears, but not how we rate it.',
      },
      {
        id: 'terms-accuracy',
        title: 'Rates, fees and rewards',
        text: 'They come from the institutions, which can change them at any time. We can’t guarantee that they are still right, so only rely on the terms that you see when you apply.',
      },
    ],
  },
} satisfies Record<string, LegalDocument>;

/**
 * Written out rather than taken from the keys of documents, whose entries are themselves checked
 * against this type through see in LegalSection. A new document therefore takes an entry above and
 * a key here. Neither satisfies nor legalKey makes the compiler compare the two lists: the first
 * accepts any string as a key, and the second uses a cast.
 */
export type LegalKey =
  | 'terms'
  | 'privacy'
  | 'privacy-old'
  | 'prequal'
  | 'e-consent'
  | 'ccpa'
  | 'cookie-policy'
  | 'guidelines'
  | 'accessibility'
  | 'payment'
  | 'advertising';

/**
 * Undefined, an empty string and unknown keys give 'terms', and case matters: 'ccpa' stays 'ccpa',
 * while 'CCPA' becomes 'terms'. Object.hasOwn looks at the object's own entries; with the in
 * operator, inherited names such as 'toString' would pass and lead to something that isn't a
 * document. The cast holds as long as each entry of documents is also listed in LegalKey.
 */
export const legalKey = (key: string | undefined): LegalKey =>
  key && Object.hasOwn(documents, key) ? (key as LegalKey) : 'terms';
