/*
 * Checks the calculations behind the asset forms: the value at retirement, the errors for a set of
 * fields, and how long a valuation lasts. The first two are tables of plain function calls, in
 * which a row gives only what differs from a common start. The last needs Angular, because the
 * form is made of signals and belongs to a component.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import type { AssetInput } from '../../../contract/assets.ts';
import { PageFrame } from '../page/page-frame';
import { assetErrors, AssetForm } from './asset-form';
import { type Growing, type RetirementPlans, retirementValue } from './retirement-value';

@Component({ template: '' })
class NewHome {
  /**
   * Created in a field initializer, so that it runs in an injection context.
   */
  readonly form = new AssetForm(() => ({ kind: 'property', loanList: [] }));
}

/**
 * By age, 30 years are left until retirement. Rows override single fields.
 */
const plans = { retired: false, age: 35, retirementAge: 65, monthsTillRetirement: 0, inflation: 0, annualReturn: 0 };

// Null means that there is nothing to show, as for an empty balance or somebody already retired.
// At 68 with a planned age of 65 no years are left, so the balance comes back unchanged and the
// monthly 100 isn't added.
it.each<[string, Growing, Partial<RetirementPlans>, number | null]>([
  [
    'contributions at the start of each year',
    { balance: 10_000, monthlyContribution: 100, annualReturn: 5 },
    {},
    74_330,
  ],
  ['no return', { balance: 10_000, monthlyContribution: 100 }, { retirementAge: 45 }, 18_410],
  ['months before years', { balance: 10_000 }, { monthsTillRetirement: 18 }, 9_740],
  ['money that only keeps up with inflation', { balance: 15_728, annualReturn: 2.5 }, { inflation: 2.5 }, 15_728],
  ['nothing in it', { balance: 0 }, {}, null],
  ['somebody who works longer than planned', { balance: 10_000, monthlyContribution: 100 }, { age: 68 }, 10_000],
  ['somebody retired', { balance: 10_000 }, { retired: true }, null],
])('the value at retirement: %s', (_, growing, changed, expected) =>
  expect(retirementValue(growing, { ...plans, ...changed })).toBe(expected),
);

// The expected names are compared in order, so they follow the order in which `assetErrors` makes
// its checks: name, address, ZIP code, value. A value of 0 counts as filled in; only null is
// missing.
it.each<[string, 'property' | 'vehicle', Partial<AssetInput>, number | null, (keyof AssetInput)[]]>([
  ['a home with a valuation', 'property', { addressLine1: '12 Elm St', zipcode: '12208' }, 212_000, []],
  ['a home without a valuation', 'property', { addressLine1: '12 Elm St', zipcode: '12208' }, null, ['value']],
  ['an address without a ZIP code', 'property', { addressLine1: '12 Elm St', value: 1 }, null, ['zipcode']],
  ['a home with only a name', 'property', { name: 'Cabin', value: 90_000 }, null, []],
  ['nothing', 'property', {}, null, ['addressLine1', 'value']],
  ['a car worth $0', 'vehicle', { name: 'Wagon', value: 0 }, null, []],
  ['a car without a name', 'vehicle', { value: 100 }, null, ['name']],
])('reports errors: %s', (_, kind, input, estimate, expected) =>
  expect(Object.keys(assetErrors(kind, { name: '', value: null, loans: [], ...input }, estimate))).toEqual(expected),
);

it('keeps the valuation of a home until its address changes', () => {
  TestBed.configureTestingModule({ providers: [{ provide: PageFrame, useValue: { isShown: () => true } }] });
  const { form } = TestBed.createComponent(NewHome).componentInstance;
  // Comes before the valuation, since a later change of the ZIP code would discard it.
  form.SetInput('12208', 'zipcode');
  form.zillow.set({ value: 212_000, lastUpdated: '2026-12-31', city: 'Albany', state: 'NY' });
  form.SetInput('Cabin', 'name');
  expect(form.estimate()).toBe(212_000);
  // The source of `zillow` goes from ", 12208" to ", 12209", which resets it to null. Without a
  // stored asset, no other estimate remains.
  form.SetInput('12209', 'zipcode');
  expect(form.estimate()).toBeNull();
});
