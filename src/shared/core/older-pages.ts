export interface OlderPage {
  title: string;
  /** Visitors who aren't signed in may see it too. */
  visitors?: true;
}

/**
 * The pages of the older application: each has an address of the app, which shows it in a frame. They are written like all
 * others, with the same kit. A new one also needs its file in `legacy/modules/`, and a line in `legacy/pages.ts`.
 */
export const olderPages = {
  'alerts/:id/**': { title: 'Card Savings' },
  'credit-score-changes': { title: 'Credit Score Changes' },
  'credit-score-changes/:key': { title: 'Credit Score Change' },
  'holiday-budget': { title: 'Holiday Budget' },
} satisfies Record<string, OlderPage>;

export type OlderPath = keyof typeof olderPages;
