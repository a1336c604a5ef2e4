import { randomUUID } from 'node:crypto';
import type { AssetInput, AssetRecord } from '../../contract/assets.ts';
import { changedSince } from '../../contract/lists.ts';
import type { IncomeSource } from '../../contract/quillmark.ts';
import { dayFromNow } from '../core/clock.ts';
import { centsOf } from '../core/cents.ts';
import { refuse } from '../core/errors.ts';
import { endBalances, setValue } from '../figures/balance-changes.ts';
import { valuedDays, valueOf } from '../figures/balances.ts';
import { beginValues, daysToReplace } from '../figures/replaced-accounts.ts';
import { setOwnsHome } from '../figures/household.ts';
import { homeValue } from '../accounts/home-values.ts';
import { on } from '../calls/registry.ts';
import type { Asset } from '../records/money-records.ts';
import type { Member } from '../state.ts';

const findAsset = ({ money }: Member, id: string): Asset =>
  money.assets.find((asset) => asset.id === id) ?? refuse('This asset no longer exists.');

function recordOf(member: Member, asset: Asset): AssetRecord {
  const lastUpdated = member.money.history[asset.id]?.at(-1)?.[0] ?? dayFromNow(0);
  return { ...asset, value: valueOf(member, asset) / 100, lastUpdated, estimated: asset.estimated ?? false };
}

const details = [
  'addressLine1',
  'addressLine2',
  'zipcode',
  'primaryHome',
  'monthlyRentalComp',
  'propertyTaxRate',
  'taxFilingStatus',
  'annualGrowthRate',
] as const;

/** A loan can only pay for one asset, so its link with another one ends. */
function link({ money }: Member, asset: Asset, loans: string[]): void {
  for (const other of money.assets) other.loans = other.loans.filter((loan) => !loans.includes(loan));
  asset.loans = loans;
}

/** Saves what the member has entered about an asset. If they left out the value of a home, it is estimated. */
function write(member: Member, asset: Asset, input: AssetInput): void {
  const changes = Object.fromEntries(details.flatMap((name) => (name in input ? [[name, input[name]]] : [])));
  const { addressLine1, zipcode } = { ...asset, ...changes };
  const home = addressLine1 && zipcode ? homeValue({ addressLine1, zipcode }) : null;
  const cents = centsOf(input.value ?? home?.value ?? -1);
  const name = input.name.trim();
  if (!name || !(cents >= 0)) refuse('Please enter a name and a value.');
  const is_same = member.money.history[asset.id] !== undefined && cents === valueOf(member, asset);
  const estimated = input.value === null || (!!asset.estimated && is_same);
  // Whoever buys the home that they live in no longer rents one.
  if (input.primaryHome && !asset.primaryHome) setOwnsHome(member, true);
  Object.assign(asset, changes, { name, city: home?.city, state: home?.state, estimated });
  link(member, asset, input.loans);
  if (!is_same) setValue(member, asset.id, cents);
}

/** The income from renting out a home. It refers to the home by its name. */
const rentsFrom = ({ quillmark }: Member, name: string): IncomeSource[] =>
  (quillmark.incomeInfo?.incomeSources ?? []).filter(
    ({ associatedPropertyName = '' }) => associatedPropertyName.toLowerCase() === name.toLowerCase(),
  );

/** Rent that is also listed as an income is the same money. */
function setRent(member: Member, { name, monthlyRentalComp: rent }: Asset): void {
  const [source, ...others] = rentsFrom(member, name);
  if (source && !others.length) Object.assign(source, { annualIncome: rent ?? 0, uiAnnual: false });
}

/** Rent ends with the home that it comes from, unless the member has another one of this name. */
function endRent(member: Member, { name }: Asset): void {
  if (member.money.assets.some((asset) => asset.name.toLowerCase() === name.toLowerCase())) return;
  const ended = { futureIncome: false, incomeLastsOption: 'Other', yearsIncomeLasts: 0 } as const;
  for (const source of rentsFrom(member, name)) Object.assign(source, ended, { associatedPropertyName: '' });
}

on('GET budgeting/assets', 'viewer', ({ member }) => member.money.assets.map((asset) => recordOf(member, asset)));

on('POST budgeting/assets', 'editor', ({ member, data }) => {
  const asset: Asset = { id: `p-${randomUUID()}`, kind: data.kind, name: '', loans: [] };
  write(member, asset, data);
  const { money } = member;
  money.assets.push(asset);
  const gone = money.replaceable?.[asset.kind];
  // The next home or car counts from that day on. After a longer time without one, it is new today.
  if (gone) beginValues(member, asset, gone > dayFromNow(-daysToReplace) ? gone : dayFromNow(0));
  delete money.replaceable?.[asset.kind];
  return { id: asset.id };
});

on('POST budgeting/assets/:id', 'editor', ({ member, params, data: { began, ...data } }) => {
  const asset = findAsset(member, params.id);
  const value = asset.estimated ? null : valueOf(member, asset) / 100;
  const { name: before, monthlyRentalComp: rent } = asset;
  const loans = data.loans ? changedSince(began?.loans, data.loans, asset.loans) : asset.loans;
  write(member, asset, { ...asset, value, ...data, loans });
  if (asset.kind === 'property')
    for (const source of rentsFrom(member, before)) source.associatedPropertyName = asset.name;
  if ((asset.monthlyRentalComp ?? 0) !== (rent ?? 0)) setRent(member, asset);
});

on('DELETE budgeting/assets/:id', 'editor', ({ member, params: { id } }) => {
  const { money } = member;
  // An asset that is already gone counts as deleted.
  const asset = money.assets.find((asset) => asset.id === id);
  if (!asset) return;
  money.assets = money.assets.filter((other) => other !== asset);
  const [before = '', since] = valuedDays(member, asset);
  const replaced = valueOf(member, asset, before) === 0 ? since : undefined;
  endBalances(member, id, 'assets');
  if (asset.kind === 'property') endRent(member, asset);
  if (asset.kind === 'other') return;
  if (!(id in money.ended)) {
    // It was a mistake, so the next one replaces what it should have replaced.
    if (replaced) (money.replaceable ??= {})[asset.kind] = replaced;
    return;
  }
  // The member may have entered the new home or car before deleting the old one.
  const next = money.assets.find((other) => {
    const [added = ''] = valuedDays(member, other);
    const is_new = added > before && added > dayFromNow(-daysToReplace) && valueOf(member, other, added) > 0;
    return is_new && other.kind === asset.kind;
  });
  if (next) beginValues(member, next, valuedDays(member, next)[0] ?? '');
  else (money.replaceable ??= {})[asset.kind] = dayFromNow(0);
});

on('POST budgeting/assets/:id/link', 'editor', ({ member, params, data }) => {
  const asset = findAsset(member, params.id);
  link(member, asset, [...new Set([...asset.loans, ...data.accountIds])]);
});

on('POST budgeting/assets/:id/unlink', 'editor', ({ member, params, data }) => {
  const asset = findAsset(member, params.id);
  asset.loans = asset.loans.filter((loan) => !data.accountIds.includes(loan));
});

on('get_home_value', 'viewer', ({ member, mayEdit, data: { assetId, save = true, ...address } }) => {
  const estimate = homeValue(address);
  // Guests who may not edit see the estimate, but it isn't saved.
  if (!assetId || !save || !mayEdit || estimate.value === null) return estimate;
  const asset = findAsset(member, assetId);
  const cents = centsOf(estimate.value);
  if (asset.estimated && cents !== valueOf(member, asset)) setValue(member, asset.id, cents);
  return estimate;
});
