/**
 * Rounds halves away from zero, as people do on paper. 1.005 to two places is 1.01, although the machine stores a bit
 * less.
 */
export function roundTo(value: number, places: number): number {
  const moved = Number(`${Math.abs(value)}e${places}`);
  // Very small and very large numbers are already written with an exponent, so another can't be added.
  const size = Number.isNaN(moved)
    ? Number(Math.abs(value).toFixed(places))
    : Number(`${Math.round(moved)}e${-places}`);
  return (Number.isNaN(size) ? Math.abs(value) : size) * (value < 0 ? -1 : 1);
}

/** Cuts off further digits, toward zero. */
export function cutTo(value: number, places: number): number {
  const moved = Number(`${value}e${places}`);
  return Number.isNaN(moved) ? value : Number(`${Math.trunc(moved)}e${-places}`);
}

/** The number in a text, without tags and signs around it: "<b>$12.50</b>" is 12.5. NaN if there is none. */
export function toNumber(value: unknown): number {
  if (typeof value === 'number') return value;
  if (typeof value !== 'string') return NaN;
  const digits = value.replace(/<[^>]*>/g, '').replace(/[^\d.-]/g, '');
  return digits ? Number(digits) : NaN;
}

/** The number of digits after the decimal point. */
export function CountDecimals(value: number): number {
  const [digits = '', power = '0'] = String(value).split('e');
  return Math.max(0, (digits.split('.')[1]?.length ?? 0) - Number(power));
}

/** A short form: "1.5k", "2.5m". With `lower` it rounds down, so it never says more than there is. */
export function numberFormat(value: number, digits = 1, lower = false): string {
  const size = Math.abs(value) || 0;
  if (size < 1e3) return String(roundTo(value || 0, digits === 1 ? 0 : digits));
  const [unit, suffix] =
    size >= 1e9 ? ([1e9, 'g'] as const) : size >= 1e6 ? ([1e6, 'm'] as const) : ([1e3, 'k'] as const);
  const rounded = roundTo(size / unit, digits);
  const text = lower ? Math.floor(size / (unit / 10)) / 10 : suffix === 'k' ? rounded.toFixed(digits) : rounded;
  return (value < 0 ? '-' : '') + String(text).replace(/\.0$/, '') + suffix;
}

/** Money as text: "$1,235", with two places "$1,234.5". `always` fills the decimals up: "$1,234.50". */
export function numberToCurrency(
  value: number | null | undefined,
  places = 0,
  symbol = '$',
  thousands = ',',
  decimal = '.',
  always = false,
): string {
  const digits = Math.trunc(Math.abs(places)) || 0;
  const amount = Number.isFinite(value) ? roundTo(Number(value), digits) : 0;
  const [whole = '0', fraction = ''] = Math.abs(amount).toFixed(digits).split('.');
  const grouped = whole.replace(/\B(?=(\d{3})+$)/g, thousands || ',');
  const decimals = always ? fraction : fraction.replace(/0+$/, '');
  return (amount < 0 ? '-' : '') + symbol + grouped + (decimals && (decimal || '.') + decimals);
}

/** "1,234.5". */
export const formatNumber = (value: number, places = 0): string => numberToCurrency(value, places, '');

/** The count with its noun: "1 day", "1,204 days". */
export const counted = (count: number, thing: string, places = 0): string =>
  `${formatNumber(count, places)} ${thing}${count === 1 ? '' : 's'}`;

/** The parts of a duration that aren't zero: ["1 year", "2 months"]. */
export const yearsAndMonths = (months: number): string[] => {
  const [years, rest] = [Math.floor(months / 12), months % 12];
  return [...(years ? [counted(years, 'year')] : []), ...(rest ? [counted(rest, 'month')] : [])];
};

/** "3rd". */
export function numberSuffix(value: number): string {
  const [tens, ones] = [Math.abs(value) % 100, Math.abs(value) % 10];
  return `${value}${tens > 10 && tens < 14 ? 'th' : (['th', 'st', 'nd', 'rd'][ones] ?? 'th')}`;
}

/** A color of the color wheel for a position on the slider, 0 to 100. */
export function numberToHexColor(value: number): string {
  const hue = Math.round(Math.min(100, Math.max(0, value)) * 3.6) % 360;
  // Saturation and lightness are both one half, so the channels vary between a quarter and three quarters.
  const channel = (turn: number): string => {
    const k = (turn + hue / 30) % 12;
    const part = 0.5 - 0.25 * Math.max(-1, Math.min(k - 3, 9 - k, 1));
    return Math.round(part * 255)
      .toString(16)
      .padStart(2, '0');
  };
  return `#${channel(0)}${channel(8)}${channel(4)}`;
}
