/** Members are divided into test groups. The cookie "testid" holds the number of the group; 0 means none. */
type Range = readonly [from: number, to: number];

const isIn = (bucket: number, ranges: readonly Range[]): boolean =>
  ranges.some(([from, to]) => bucket >= from && bucket <= to);

const depositBuckets: Range[] = [
  [1, 8],
  [17, 25],
  [34, 42],
  [51, 58],
  [67, 75],
  [84, 92],
];

export const proposesDeposit = (checkings: boolean, bucket: number): boolean =>
  checkings || !bucket || isIn(bucket, depositBuckets);

export const partnerCard = 75;

/** The card whose offer the member sees first; null for no particular card. */
export function cardFor(card: number, score: number, bucket: number, from_approval: boolean): number | null {
  if (score > 550) return bucket && !isIn(bucket, [[1, 33]]) && from_approval ? partnerCard : null;
  const none: Range[] = [
    [1, 16],
    [51, 66],
  ];
  if (!bucket || isIn(bucket, none) || !from_approval) return null;
  return isIn(bucket, [[17, 50]]) ? partnerCard : card;
}
