/*
 * Holds the fixed list of reasons for a goal, each with a form heading and an icon, and finds the
 * icon that belongs to a given reason.
 */
import plane from '@phosphor-icons/core/regular/airplane-tilt.svg';
import car from '@phosphor-icons/core/regular/car.svg';
import card from '@phosphor-icons/core/regular/credit-card.svg';
import school from '@phosphor-icons/core/regular/graduation-cap.svg';
import house from '@phosphor-icons/core/regular/house.svg';
import pig from '@phosphor-icons/core/regular/piggy-bank.svg';
import rise from '@phosphor-icons/core/regular/trend-up.svg';
import umbrella from '@phosphor-icons/core/regular/umbrella.svg';

export interface GoalChoice {
  /** "increase-credit", "pay-debt", or the purpose of the savings. */
  slug: string;
  /** The heading of the form. */
  title: string;
}

/**
 * The picker loops over this list as it stands, so the order here is the order on screen. The goal
 * form compares the slugs "pay-debt" and "increase-credit" as text.
 */
export const goalTypes: readonly (GoalChoice & { icon: string })[] = [
  { slug: 'emergency', title: 'Emergency fund', icon: umbrella },
  { slug: 'pay-debt', title: 'Pay off debt', icon: card },
  { slug: 'increase-credit', title: 'Raise my credit score', icon: rise },
  { slug: 'vacation', title: 'Vacation', icon: plane },
  { slug: 'home', title: 'Home', icon: house },
  { slug: 'car', title: 'Car', icon: car },
  { slug: 'education', title: 'Education', icon: school },
  { slug: 'other', title: 'Something else', icon: pig },
];

/**
 * A reason that isn't in the list gets the pig.
 */
export const goalIcon = (reason: string): string => goalTypes.find(({ slug }) => slug === reason)?.icon ?? pig;
