/*
 * Turns the code of an achievement into an icon with a short figure, and a name into its
 * possessive. badgeOf searches two ordered tables of patterns independently, one for the icon and
 * one for the figure, and in each the first match wins.
 */
import calendar from '@phosphor-icons/core/regular/calendar-check.svg';
import card from '@phosphor-icons/core/regular/credit-card.svg';
import removed from '@phosphor-icons/core/regular/eraser.svg';
import grade from '@phosphor-icons/core/regular/exam.svg';
import payoff from '@phosphor-icons/core/regular/hand-coins.svg';
import tasks from '@phosphor-icons/core/regular/list-checks.svg';
import medal from '@phosphor-icons/core/regular/medal.svg';
import income from '@phosphor-icons/core/regular/scales.svg';
import standing from '@phosphor-icons/core/regular/seal-check.svg';
import logins from '@phosphor-icons/core/regular/sign-in.svg';
import high from '@phosphor-icons/core/regular/trophy.svg';
import spending from '@phosphor-icons/core/regular/wallet.svg';

export interface Badge {
  icon: string;
  /** The duration, amount or number that was reached, such as "6 mo". */
  figure: string;
}

/** The icon for each group of achievements, by a part of their code. */
const families: [part: RegExp, icon: string][] = [
  [/HIGH_CREDIT_SCORE/, high],
  [/^NO_MISSED_PAY/, calendar],
  [/REMOVED$/, removed],
  [/PAYOFF|PAIDOFF/, payoff],
  [/STANDING/, standing],
  [/^LOGINS/, logins],
  [/TASKS/, tasks],
  [/^STRAIGHT_A/, grade],
  [/^DEBT_TO_INCOME/, income],
  [/^UTILIZATION/, card],
  [/^RESPONSIBLE_SPENDING/, spending],
];

/**
 * RESPONSIBLE_SPENDING_UNDER36_18MONTHS gives "18 mo", not 36, because the digits must stand right
 * before MONTHS, with at most one underscore between.
 */
const figures: [form: RegExp, text: (count: string) => string][] = [
  [/(\d+)YEARS?/, (count) => `${count} yr`],
  [/(\d+)_?MONTHS/, (count) => `${count} mo`],
  [/(\d+)_PCT/, (count) => `${count}%`],
  [/BELOW_(\d+)/, (count) => `<${count}%`],
  [/TASKS_(\d+)/, (count) => count],
];

/**
 * TOTAL_PAYOFF_CHAMP_50_PCT gets the payoff icon and "50%".
 */
export function badgeOf(code: string): Badge {
  // Without a match, the empty array leaves icon undefined, so the default medal applies.
  const [, icon = medal] = families.find(([part]) => part.test(code)) ?? [];
  for (const [form, text] of figures) {
    const [, count] = form.exec(code) ?? [];
    if (count) return { icon, figure: text(count) };
  }
  return { icon, figure: '' };
}

/** The possessive of a name: "Ella's", "James'". Without a name, it is "Your". */
export function possessive(name = ''): string {
  // Only the first letter is changed; the rest of the name keeps its case.
  const shown = name.charAt(0).toUpperCase() + name.slice(1);
  // The name "your" is returned without an ending, since the next line would make it "Your's".
  if (!shown || shown === 'Your') return 'Your';
  return shown.endsWith('s') ? `${shown}'` : `${shown}'s`;
}
