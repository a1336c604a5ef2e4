/*
 * Shows the reports as a list of links. The guard picks the visible entries of ReportTypes, the
 * template goes through them with data(), and the url of each one selects its icon and text from a
 * fixed table as well as the address of its link.
 */
import { Component } from '@angular/core';
import calendar from '@phosphor-icons/core/regular/calendar-blank.svg';
import wallet from '@phosphor-icons/core/regular/wallet.svg';
import scales from '@phosphor-icons/core/regular/scales.svg';
import store from '@phosphor-icons/core/regular/storefront.svg';
import tag from '@phosphor-icons/core/regular/tag.svg';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import type { ReportSlug } from '../../../../contract/reports.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { type ReportType, ReportTypes } from './_reports_utils';

/**
 * The Record type demands an entry for every slug. The template relies on that, as it reads icon
 * and text without checking that the entry exists.
 */
const about: Record<ReportSlug, { icon: string; text: string }> = {
  'income-expenses': { icon: scales, text: 'What came in, what went out' },
  'spending-label': { icon: tag, text: 'By the labels that you chose' },
  budget: { icon: wallet, text: 'What you planned and spent' },
  'average-expenses': { icon: calendar, text: 'What a month costs you' },
  'spending-merchant': { icon: store, text: 'Where your money goes' },
};

class ReportsGuard extends RouteGuard<ReportType[]> {
  onEnter(): Promise<ReportType[]> {
    // Uses the same condition as switcherOrder, so the popup and this page offer the same reports.
    // The list is already at hand, so the promise resolves at once.
    return Promise.resolve(ReportTypes.filter(({ visibleInReportsPage }) => visibleInReportsPage));
  }
}

/**
 * Without reports, the nav is left out, so no empty card appears. From 900px on, the card around
 * the list loses its background and each link becomes a card of its own in a grid.
 */
@Component({
  selector: 'reports-page',
  imports: [pageParts],
  template: `
    <page-head title="Reports" />
    <div class="qf-main own">
      @if (data().length) {
        <nav class="qf-card qf-rows" aria-label="Reports">
          @for (report of data(); track report.url) {
            <a class="qf-row" [routerLink]="'/reports/' + report.url">
              <span class="qf-tile" aria-hidden="true"><qf-icon [src]="about[report.url].icon" /></span>
              <span class="qf-row-main">
                <span class="qf-name">{{ report.title }}</span>
                <span class="qf-support qf-muted">{{ about[report.url].text }}</span>
              </span>
              <qf-icon class="qf-muted" [src]="next" />
            </a>
          }
        </nav>
      }
    </div>
  `,
  styles: `
    a {
      color: inherit;
      text-decoration: none;
    }
    a > qf-icon {
      width: 18px;
      height: 18px;
    }
    @media (width >= 900px) {
      nav {
        display: grid;
        grid-template-columns: repeat(auto-fill, minmax(21rem, 1fr));
        gap: var(--qf-5);
        padding: 0;
        overflow: visible;
        background: none;
      }
      a {
        border-radius: var(--qf-r-card);
        background: var(--qf-card);
        &::before {
          display: none;
        }
      }
    }
  `,
})
export class ReportsPage extends VelmoraPage<ReportType[]> {
  /**
   * A template reaches only members of its class, not constants of the module, so both constants
   * are repeated here.
   */
  protected readonly about = about;
  protected readonly next = next;
}

/**
 * Page and guard have to agree on ReportType[], the type of what the guard delivers and the page
 * reads.
 */
export const RoutePageModule = pageRoutes(ReportsPage, ReportsGuard);
