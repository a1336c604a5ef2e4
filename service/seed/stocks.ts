/** A security with the values that its past prices are calculated from. */
export interface Security {
  symbol: string;
  name: string;
  type: 'stock' | 'mutualFund';
  /** The price on the day on which the sample began, in cents. */
  price: number;
  /** The yearly growth, and how far the price moves around that line. 0.1 is a tenth. */
  growth: number;
  swing: number;
  /** The first day on which it was traded. */
  since: string;
  /** The value of all shares together, in millions of dollars. */
  worth: number;
  /** The yearly dividend in percent of the price. */
  yield: number;
}

type Row = [string, string, Security['type'], number, number, number, string, number, number];

const rows: Row[] = [
  ['QTMK', 'Quayside Total Market Fund', 'mutualFund', 11_820, 0.085, 0.06, '2009-04-01', 48_200, 1.4],
  ['HRBL', 'Harborlight Energy', 'stock', 6_235, 0.07, 0.1, '2012-05-15', 9_130, 2.9],
  ['BCNR', 'Beaconridge Foods', 'stock', 4_812, 0.01, 0.09, '2014-10-02', 4_420, 3.2],
  ['GLBD', 'Greenlake Bond Fund', 'mutualFund', 940, -0.01, 0.02, '2011-02-01', 12_700, 3.8],
  ['LHSE', 'Lanternhouse Streaming', 'stock', 18_745, 0.21, 0.17, '2021-06-10', 31_500, 0],
  ['OAKV', 'Oakvale Home Stores', 'stock', 9_318, 0.06, 0.08, '2010-03-18', 17_800, 2.1],
  ['PLVR', 'Pelverton Software', 'stock', 24_160, 0.17, 0.13, '2015-09-23', 88_400, 0.6],
  ['MRDG', 'Meridian & Ridge Rail', 'stock', 13_277, 0.08, 0.07, '2009-11-05', 26_900, 1.8],
  ['SLTF', 'Saltfern Health', 'stock', 5_504, 0.04, 0.12, '2018-01-30', 6_250, 0],
  ['QYIN', 'Quayside International Fund', 'mutualFund', 4_386, 0.05, 0.07, '2013-07-01', 21_300, 2.5],
];

export const securities: Security[] = rows.map(([symbol, name, type, price, growth, swing, since, worth, yields]) => ({
  symbol,
  name,
  type,
  price,
  growth,
  swing,
  since,
  worth,
  yield: yields,
}));

/** The index that other securities are compared with. It can't be bought itself. */
export const index: Security = {
  symbol: 'SP500',
  name: 'S&P 500',
  type: 'mutualFund',
  price: 684_000,
  growth: 0.08,
  swing: 0.06,
  since: '1957-03-04',
  worth: 0,
  yield: 0,
};

/** Press articles about a security, the newest first, with the number of days since. */
export const reports: [daysAgo: number, source: string, headline: (name: string) => string][] = [
  [0, 'The Harbor Ledger', (name) => `${name} ends the week ahead of the market`],
  [1, 'Coin & Compass', (name) => `What analysts expect of ${name} in the new year`],
  [3, 'Morning Tally', (name) => `Five questions that owners of ${name} should ask`],
  [6, 'The Harbor Ledger', (name) => `${name}: steady figures in an unsteady quarter`],
  [9, 'Plain Money', (name) => `How ${name} compares with others of its kind`],
  [13, 'Coin & Compass', (name) => `${name} explains its plans for the next three years`],
  [18, 'Morning Tally', (name) => `Costs and fees: a second look at ${name}`],
  [24, 'Plain Money', (name) => `Buy at once or step by step? The example of ${name}`],
  [33, 'The Harbor Ledger', (name) => `Large funds add to their shares of ${name}`],
  [41, 'Coin & Compass', (name) => `${name} publishes its report for the third quarter`],
  [55, 'Morning Tally', (name) => `A quiet month for ${name}, and why that is good news`],
  [70, 'Plain Money', (name) => `Ten years of ${name} in one chart`],
];
