import type { HoldingRecord } from '../../contract/holdings.ts';
import type { ChartRange, StockPoint, StockRecord } from '../../contract/stocks.ts';
import { beganOn, dayFromNow, now } from '../core/clock.ts';
import { shiftDays, shiftMonths, weekdayOf } from '../../contract/days.ts';
import { centsOf, showMoney } from '../core/cents.ts';
import { refuse } from '../core/errors.ts';
import { securities, type Security } from '../seed/stocks.ts';

export const securityOf = (symbol: string): Security | undefined =>
  securities.find((security) => security.symbol === symbol.toUpperCase());

/** Who knows the value of a holding that no bank keeps up to date: the market, or else only the member. */
export const valuedBy = (symbol: string): HoldingRecord['marketValueSource'] =>
  securityOf(symbol) ? 'Polygon' : 'Manual';

/** A number between -1 and 1 that looks random but is always the same for the same text. */
export function noise(text: string): number {
  let hash = 2_166_136_261;
  for (const sign of text) hash = Math.imul(hash ^ sign.charCodeAt(0), 16_777_619);
  hash = Math.imul(hash ^ (hash >>> 15), 2_246_822_519);
  return ((hash ^ (hash >>> 13)) >>> 0) / 2 ** 31 - 1;
}

const wave = (turns: number): number => Math.sin(2 * Math.PI * turns);

const isTraded = (day: string): boolean =>
  ![0, 6].includes(weekdayOf(day)) && !['01-01', '07-04', '12-25'].includes(day.slice(5));

function lastTraded(day: string): string {
  while (!isTraded(day)) day = shiftDays(day, -1);
  return day;
}

const minutes = { open: 9 * 60 + 30, close: 16 * 60 };

const newestDay = (): string => lastTraded(dayFromNow(0));

/** The time of the newest prices in milliseconds: now, or noon on the last trading day. */
export const pricedAt = (): number =>
  newestDay() === dayFromNow(0) ? now().getTime() : Date.parse(`${newestDay()}T12:00`);

/**
 * The minute of the newest trading day up to which there are prices. The first ones are known even before the exchange
 * opens, because the value of an account must not change within a day.
 */
function newestMinute(): number {
  // The Swedish format is "YYYY-MM-DD hh:mm:ss".
  const [today, time = ''] = now().toLocaleString('sv-SE', { timeZone: 'America/New_York' }).split(' ');
  if (today !== newestDay()) return minutes.close;
  const [hour = 0, minute = 0] = time.split(':').map(Number);
  return Math.min(Math.max(hour * 60 + minute, minutes.open + 5), minutes.close);
}

/** The invented course of a price over the years. Only the ratio between two days has a meaning. */
function level({ symbol, growth, swing }: Security, day: string): number {
  const years = Date.parse(day) / 31_557_600_000;
  const begin = noise(symbol);
  const strays =
    wave(years * 0.7 + begin) +
    0.25 * wave(years * 1.9 + 5 * begin) +
    0.12 * wave(years * 5.3) +
    0.1 * noise(`${symbol} ${day}`);
  return Math.exp(growth * years + swing * strays);
}

/**
 * The price of a share on a day, in cents; today's if no day is given. All pages get their prices from here, so that
 * they agree. The listed price is from the day on which the sample began.
 */
export function priceAt(security: Security, day = dayFromNow(0)): number {
  const listed = lastTraded(beganOn());
  return Math.round((security.price * level(security, lastTraded(day))) / level(security, listed));
}

export const previousPrice = (security: Security): number => priceAt(security, shiftDays(newestDay(), -1));

const two = (part: number): string => String(part).padStart(2, '0');

/** The prices of one day, one every `step` minutes. */
function withinDay(security: Security, day: string, until: number, step: number): StockPoint[] {
  const [from, to] = [priceAt(security, shiftDays(day, -1)), priceAt(security, day)];
  const count = Math.max(1, Math.floor((until - minutes.open) / step));
  return Array.from({ length: count + 1 }, (_, i) => {
    const part = i / count;
    const strays = wave(part * 1.5 + noise(`${security.symbol}${day}`)) + 0.15 * noise(`${security.symbol}${day}${i}`);
    // The day starts at the previous day's closing price and ends at its own.
    const cents = from + (to - from) * part + to * security.swing * 0.04 * strays * Math.sin(Math.PI * part);
    const minute = i === count ? until : minutes.open + i * step;
    return {
      time: `${day} ${two(Math.floor(minute / 60))}:${two(minute % 60)}:00 ET`,
      value: Math.round(cents) / 100,
    };
  });
}

function byDay(security: Security, from: string, step = 1): StockPoint[] {
  const points: StockPoint[] = [];
  // Goes backwards from the newest day, so that this day is always included.
  for (let day = newestDay(); day >= from; day = lastTraded(shiftDays(day, -step)))
    points.unshift({ time: day, value: priceAt(security, day) / 100 });
  return points;
}

function lastDays(count: number): string[] {
  const days = [newestDay()];
  while (days.length < count) days.unshift(lastTraded(shiftDays(days[0] ?? '', -1)));
  return days;
}

function chartOf(security: Security): StockRecord['chart'] {
  const [newest, until] = [newestDay(), newestMinute()];
  const begins: [ChartRange, from: string, step?: number][] = [
    ['1M', shiftMonths(newest, -1)],
    ['3M', shiftMonths(newest, -3)],
    ['6M', shiftMonths(newest, -6)],
    ['YTD', `${newest.slice(0, 4)}-01-01`],
    ['1Y', shiftMonths(newest, -12)],
    ['5Y', shiftMonths(newest, -60), 7],
    ['10Y', shiftMonths(newest, -120), 14],
    ['ALL', security.since, 28],
  ];
  return {
    '1D': withinDay(security, newest, until, 5),
    '5D': lastDays(5).flatMap((day) => withinDay(security, day, day === newest ? until : minutes.close, 30)),
    ...Object.fromEntries(
      begins
        .filter(([, from]) => from >= security.since)
        .map(([range, from, step]) => [range, byDay(security, from, step)]),
    ),
  };
}

const short = (millions: number): string =>
  millions >= 1000 ? `$${(millions / 1000).toFixed(1)} billion` : `$${millions} million`;

export function stockRecord(symbol: string): StockRecord {
  const security = securityOf(symbol) ?? refuse("We don't know a stock or fund with this symbol.");
  const chart = chartOf(security);
  const cents = (points: StockPoint[] = []): number[] => points.map(({ value }) => centsOf(value));
  const [year, today] = [cents(byDay(security, shiftMonths(newestDay(), -12))), cents(chart['1D'])];
  const [high, low] = [Math.max(...year, ...today), Math.min(...year, ...today)];
  return {
    symbol: security.symbol,
    name: security.name,
    price: priceAt(security) / 100,
    previousPrice: previousPrice(security) / 100,
    week52High: high / 100,
    week52Low: low / 100,
    summary: [
      { label: 'Previous close', value: showMoney(previousPrice(security)) },
      { label: 'Day range', value: `${showMoney(Math.min(...today))} – ${showMoney(Math.max(...today))}` },
      { label: '52-week high', value: showMoney(high) },
      { label: '52-week low', value: showMoney(low) },
      { label: security.type === 'stock' ? 'Market value' : 'Net assets', value: short(security.worth) },
      { label: 'Dividend yield', value: security.yield ? `${security.yield.toFixed(1)}%` : '—' },
    ],
    chart,
  };
}

/** Finds securities by the beginning of their symbol or of any word in their name. */
export function findSecurities(text: string): { ticker: string; name: string }[] {
  const wanted = text.trim().toLowerCase();
  return securities
    .filter(
      ({ symbol, name }) => symbol.toLowerCase().startsWith(wanted) || ` ${name}`.toLowerCase().includes(` ${wanted}`),
    )
    .map(({ symbol, name }) => ({ ticker: symbol, name }));
}
