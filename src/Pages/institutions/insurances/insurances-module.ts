import { Component, computed } from '@angular/core';
import type { DirectoryQuery } from '../../../../contract/institutions.ts';
import { events } from '../../../shared/core/events';
import { TouchGestures } from '../../../shared/directives/touch-gestures';
import { pageParts } from '../../../shared/forms/page-parts';
import { pageRoutes } from '../../../shared/page/route-guard';
import { DirectoryLayout } from '../directory-layout';
import type { Filters } from '../filters';
import { DirectoryGuard, type FilterLook, InstitutionPage } from '../institution-page';
import { nameBySwitch } from './page-name';

/** The directory of insurance companies and agents, including the car insurers nearby. */
@Component({
  selector: 'insurance-global-page',
  imports: [DirectoryLayout, pageParts, TouchGestures],
  template: `
    <directory-layout [page]="this">
      @if (data().author; as author) {
        <p class="qf-support qf-muted">
          by <a class="qf-link plain" zing-url [href]="author.url">{{ author.name }}</a>, Car Insurance Writer ·
          {{ author.updated }}
          <tool-tip [popupcontent]="author.bio" />
        </p>
      }
    </directory-layout>
  `,
  styles: `
    p {
      margin: 0;
      padding: 0 4px;
    }
  `,
})
export class InsuranceGlobalPage extends InstitutionPage {
  readonly filter_look: FilterLook = { it: 'Insurance', sp: 'Offered by', first: { it: 6 } };
  override readonly shows_branches = true;
  override readonly pageName = computed(() => nameBySwitch(this.filters().sp) ?? this.data().pageName);

  constructor() {
    super();
    events.emit('$page:type', 'professionals');
  }

  /** Lists for one place are short, so they start with the best rated. */
  protected override _DefaultSort(): Filters['srt'] {
    return this.location() ? 'User Rating' : 'Featured';
  }

  /** A new place starts with the sorting that is usual there. */
  override _changeLocation(place: string, filters = this.filters()): void {
    super._changeLocation(place, { ...filters, srt: this.defaults().srt });
  }

  protected override searchParam(): DirectoryQuery {
    return { ...super.searchParam(), ...(this.data().base === 'car-insurance-near-me' && { hr: 3 }) };
  }
}

export const RoutePageModule = pageRoutes(InsuranceGlobalPage, DirectoryGuard);
