/*
 * Shows list rows and the states a page can be in. The rows come in two ways: as plain markup
 * built from shared classes, and as a list of options handed to a menu component. The states cover
 * progress, nothing yet, all done and failed.
 */
import { Component } from '@angular/core';
import bank from '@phosphor-icons/core/regular/bank.svg';
import { MenuRows } from '../../../../shared/display/menu-rows';
import { pageParts } from '../../../../shared/forms/page-parts';
import { FailureBlock } from '../../../../shared/page/failure-block';
import type { GalleryEntry } from '../../gallery-entry';

/**
 * The first row has a name and a supporting line, the second just a text, so both heights can be
 * compared.
 */
@Component({
  imports: [MenuRows, pageParts],
  template: `
    <div class="qf-row">
      <span class="qf-tile"><qf-icon [src]="bank" /></span>
      <div class="qf-row-main">
        <span class="qf-name">Everyday Checking</span>
        <span class="qf-support qf-muted">Harbor Bank</span>
      </div>
      <span class="qf-money">$1,240.50</span>
    </div>
    <div class="qf-row">
      <span class="qf-tile"><qf-icon [src]="bank" /></span>
      <span class="qf-row-main">Rainy Day Savings</span>
      <span class="qf-money">$12,480.00</span>
    </div>
    <menu-rows title="Rows that lead to pages" [options]="pages" />
  `,
  // The rows have a distance of their own from the card's edges.
  styles: `
    :host {
      display: block;
      margin: 0 -20px;
    }
  `,
})
class Rows {
  /**
   * A template can't see imports, so the icon is repeated as a field.
   */
  protected readonly bank = bank;
  /**
   * The second option has no note, which shows a row without one.
   */
  protected readonly pages = [
    { label: 'Accounts', address: '/accounts', icon: bank, note: 'At three banks' },
    { label: 'Net Worth', address: '/net-worth', icon: bank },
  ];
}

@Component({
  imports: [FailureBlock, pageParts],
  template: `
    <qf-quill-bar [share]="0.4" />
    @for (state of states; track state.kind) {
      <div class="qf-state">
        <qf-plume [kind]="state.kind" />
        <h3>{{ state.text }}</h3>
      </div>
    }
    <failure-block text="Your goals couldn't be loaded" reason="Please try again." />
  `,
})
class States {
  /**
   * The const assertion keeps 'begin' and 'whole' as literal types; without it kind would widen to
   * string. The loop tracks by kind, so each may occur once.
   */
  protected readonly states = [
    { kind: 'begin', text: 'Nothing yet' },
    { kind: 'whole', text: 'All done' },
  ] as const;
}

export const rows: GalleryEntry[] = [
  { name: 'Rows', component: Rows },
  { name: 'Progress, empty, done and failed', component: States },
];
