/*
 * Maps the name of a calculator group to its icon, and falls back to the general calculator icon
 * for a name that isn't in the table.
 */
import other from '@phosphor-icons/core/regular/calculator.svg';
import car from '@phosphor-icons/core/regular/car.svg';
import credit from '@phosphor-icons/core/regular/credit-card.svg';
import personal from '@phosphor-icons/core/regular/hand-coins.svg';
import house from '@phosphor-icons/core/regular/house.svg';
import mortgage from '@phosphor-icons/core/regular/house-line.svg';
import retirement from '@phosphor-icons/core/regular/island.svg';
import savings from '@phosphor-icons/core/regular/piggy-bank.svg';
import tax from '@phosphor-icons/core/regular/percent.svg';
import student from '@phosphor-icons/core/regular/graduation-cap.svg';

/**
 * The shorthand makes the import names the lookup keys, so renaming an import silently turns its
 * group's icon into the fallback.
 */
const icons: Record<string, string> = { car, credit, house, mortgage, personal, retirement, savings, student, tax };

/** The icon for a group of calculators, by the name that the service gives it. */
export const iconOf = (img: string): string => icons[img] ?? other;
