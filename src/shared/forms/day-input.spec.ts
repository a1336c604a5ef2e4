/*
 * Tests how a date field turns into a day: `typedDay` as a table of plain values, then `DayInput`
 * inside a page that writes each emitted day back into the signal it binds.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { DayInput, typedDay } from './day-input';

it.each([
  ['2027-01-15', false, '2027-01-15'],
  ['', false, ''],
  // The first digit of a month, and the first of a year.
  ['', true, null],
  ['0002-01-15', false, null],
])('a date field with "%s" (incomplete: %s) has the day %s', (value, badInput, day) =>
  expect(typedDay({ value, validity: { badInput } as ValidityState })).toBe(day),
);

it('a day counts before its field is left, although Safari reports no change until then', () => {
  @Component({ imports: [DayInput], template: '<input type="date" [day]="day()" (dayChange)="day.set($event)" />' })
  class Page {
    readonly day = signal<string | null>('');
  }
  // No change detection has to run before the event: the listener exists once the page is created,
  // and `_Changed` reads only the field.
  const { componentInstance: page, nativeElement } = TestBed.createComponent(Page);
  const field = (nativeElement as HTMLElement).querySelector('input') as HTMLInputElement;
  field.value = '2027-01-15';
  // Sends only `input`, neither `change` nor `blur`, so the day must come from `_Changed`.
  field.dispatchEvent(new Event('input'));
  expect(page.day()).toBe('2027-01-15');
});
