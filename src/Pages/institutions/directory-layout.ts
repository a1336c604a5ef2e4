import { Component, computed, effect, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import funnel from '@phosphor-icons/core/regular/funnel-simple.svg';
import { CleanHTML } from '../../shared/directives/clean-html';
import { ScrollerService } from '../../shared/directives/scroller-service';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { Icon } from '../../shared/display/icon';
import { Plume } from '../../shared/display/plume';
import { ngTruncate } from '../../shared/display/truncate/ng-truncate';
import { Tag } from '../../shared/forms/toggles/tag';
import { ngModalDialog } from '../../shared/overlay/modal-dialog';
import { PageHead } from '../../shared/page/page-head';
import { MoneyFormat } from '../../shared/pipes/money-format';
import { FilterOv, type FilterSheet } from './filter-ov';
import type { InstitutionPage } from './institution-page';
import { LocationField } from './location-field';
import { ngCrossLinks } from './ng-cross-links';
import { ngInstitution } from './ng-institution';

/** The screen of every directory. What a directory says of its own stands between intro and list. */
@Component({
  selector: 'directory-layout',
  imports: [
    CleanHTML,
    Icon,
    LocationField,
    MoneyFormat,
    ngCrossLinks,
    ngInstitution,
    ngModalDialog,
    ngTruncate,
    PageHead,
    Plume,
    Tag,
    TouchGestures,
  ],
  templateUrl: 'directory-layout.html',
  styleUrl: 'directory-layout.scss',
})
export class DirectoryLayout {
  readonly page = input.required<InstitutionPage>();
  /** Attorneys, banks and the others end their line with a full stop; advisors don't. */
  readonly line_end = input('.');

  protected readonly funnel = funnel;
  private readonly _dialog = viewChild.required(ngModalDialog);
  private readonly _list = viewChild<ElementRef<HTMLElement>>('list');
  private readonly _scroller = inject(ScrollerService);

  /** Another page of the list begins at its top. */
  private _shown = 0;

  protected readonly first_load = computed(
    () => this.page().loading() && !this.page().people().length && this.page().total() === null,
  );

  constructor() {
    effect(() => {
      const current = this.page().currentPage();
      const target = this._list()?.nativeElement;
      if (this._shown && this._shown !== current && target) {
        target.focus({ preventScroll: true });
        void this._scroller.scrollTo({ target, offset: 8 });
      }
      this._shown = current;
    });
  }

  /** However the sheet is closed, the list shows what was chosen in it. */
  protected async toggleSidebar(): Promise<void> {
    const page = this.page();
    const { specialities, providers } = page.data();
    const filters = signal(page.filters());
    await this._dialog().Ask<FilterSheet, true>(
      FilterOv,
      {
        type: page.pageName(),
        look: page.filter_look,
        specialities,
        providers,
        defaults: page.defaults(),
        filters,
      },
      { closeByDocument: true },
    );
    if (filters() !== page.filters()) page._changeFragment(filters());
  }
}
