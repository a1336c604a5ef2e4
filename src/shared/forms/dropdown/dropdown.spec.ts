/*
 * Checks what two pickers emit, and when. The first test calls `Check` directly; the second moves
 * a fake clock through the 250 ms delay of the search.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { DropDownBoolean } from './dropdown-boolean';
import { DropDownFilterSearch } from './dropdown-filter-search';

// The fake clock must be in place before a component is created, or the search delay would run on
// real time.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('clears an answer that is chosen twice', () => {
  const picker = TestBed.createComponent(DropDownBoolean).componentInstance;
  const values: unknown[] = [];
  picker.valueChange.subscribe((value) => values.push(value));
  // The second true clears the answer, so the third chooses it anew. The undefined at the end
  // emits nothing, which leaves four values.
  for (const answer of [true, true, true, false, undefined]) picker.Check(answer);
  expect(values).toEqual(['Yes', null, 'Yes', 'No']);
});

it('emits each search text after a delay, and none after it is destroyed', () => {
  const searches: string[] = [];
  @Component({
    imports: [DropDownFilterSearch],
    template: '<ng-dropdown-filter-search (filterSearch)="searches.push($event)" />',
  })
  class Page {
    readonly searches = searches;
  }
  const fixture = TestBed.createComponent(Page);
  const filter = fixture.debugElement.children[0]?.componentInstance as DropDownFilterSearch;
  fixture.detectChanges();
  // The search starts with an empty text, which is delayed like any other.
  vi.advanceTimersByTime(250);
  filter.FilterInputSearch('a');
  vi.advanceTimersByTime(100);
  filter.FilterInputSearch('ab');
  vi.advanceTimersByTime(150);
  // 250 ms have passed since "a" but only 150 since "ab". The newer text doesn't cancel the older
  // one.
  expect(searches).toEqual(['', 'a']);
  vi.advanceTimersByTime(100);
  expect(searches).toEqual(['', 'a', 'ab']);
  // Opening the panel resets the search, and that empty text is emitted after the delay too.
  filter.controlList();
  expect(filter.search).toBe('');
  vi.advanceTimersByTime(250);
  expect(searches).toEqual(['', 'a', 'ab', '']);
  filter.FilterInputSearch('c');
  // The delay for "c" is still running here, so the count must stay at four.
  fixture.destroy();
  vi.advanceTimersByTime(300);
  expect(searches).toHaveLength(4);
});
