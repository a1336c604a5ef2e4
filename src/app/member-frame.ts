import {
  afterNextRender,
  Component,
  computed,
  effect,
  type ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { ResolveEnd, Router } from '@angular/router';
import { OnPullRefresh } from '../Pages/velmora/velmora-app/on-pull-refresh';
import { VelmoraAppComponent } from '../Pages/velmora/velmora-app/velmora-app';
import { events } from '../shared/core/events';
import { dataChanged, onChangeElsewhere } from '../shared/core/revision';
import { nativeApp } from '../native/native-app';
import { watchForms } from '../shared/forms/focus-wrong';
import { AppContainer, dialogHost } from '../shared/overlay/modal-dialog';
import { CurrentPage } from '../shared/page/current-page';
import { answerOtherTabs } from '../shared/page/other-tabs';
import { followFocus } from '../shared/page/follow-focus';
import { renewQuietly } from '../shared/page/renew-quietly';
import { guardedForms } from '../shared/page/unsaved';
import { hasSession, hasCreditReport } from '../shared/session/user-session';
import { whenQuiet } from '../shared/util/when-quiet';
import { Failures } from './dialogs/failures';
import { lostAccess } from './dialogs/lost-access';
import { countStart, takeReviewTurn } from './dialogs/review-turn';
import { isSubPageRoute } from './sub-pages';
import { topRoutes } from './tabs/top-routes';
import { TabState } from './tabs/tab-state';
import { VelmoraTabs } from './tabs/velmora-tabs';
import { VelmoraTabsMobile } from './tabs/velmora-tabs-mobile';

/** Waits until the member has chosen how to log in next time, so that two questions are never open at once. */
const lockIsSetUp = async (): Promise<void> => {
  if (!document.querySelector('lock-setup')) return;
  await new Promise<void>((resolve) => {
    const done = events.subscribe('$native:lock-setup:done', () => {
      done.unsubscribe();
      resolve();
    });
  });
};

const wide = matchMedia('(width >= 900px)');

/** What surrounds every page. It is a chunk of its own, so that the first page doesn't wait for it. */
@Component({
  selector: 'member-frame',
  imports: [VelmoraAppComponent, VelmoraTabs, VelmoraTabsMobile],
  template: `
    <button
      #skip
      class="skip"
      type="button"
      [hidden]="!frame.show_tabs() && !frame.show_mob_tabs()"
      (click)="SkipToNavigation()"
    >
      Skip to navigation
    </button>
    <velmora-app #frame [_tabsRoutes]="topRoutes" />
    @if (frame.show_tabs() || (is_wide() && frame.show_mob_tabs())) {
      <nav
        class="qf-tabs"
        aria-label="Areas"
        [class.has-back-bt]="tabs_has_back()"
        [class.leads-on]="has_more() || tabs.leads_on()"
      >
        <div class="mobile-top-sub-nav-list-wrapper"><velmora-tabs #tabs [back-button]="tabs_has_back()" /></div>
        @if (has_more()) {
          <velmora-tabs only_more />
        }
      </nav>
    }
    @if (!is_wide() && frame.show_mob_tabs() && known()) {
      <nav class="qf-nav" aria-label="Main"><velmora-tabs-mobile /></nav>
    }
  `,
  styleUrl: 'member-frame.scss',
})
export class MemberFrame {
  protected readonly topRoutes = topRoutes;
  private readonly _state = inject(TabState);
  private readonly _current = inject(CurrentPage);
  private readonly _router = inject(Router);

  private readonly _credit_builder = signal(false);
  private readonly _skip = viewChild.required<ElementRef<HTMLElement>>('skip');
  private readonly _dialog = dialogHost();

  /** The bar waits until all tabs are known, because a tab that came later would move the others. */
  protected readonly known = computed(() => this._state.rows().length > 0);

  /** On a wide screen, the tabs at the top replace the bar at the bottom. */
  protected readonly is_wide = signal(wide.matches);
  protected readonly has_more = computed(() => this.is_wide() && this.known());
  protected readonly tabs_has_back = computed(() =>
    isSubPageRoute(this._state.active_page(), {
      full: hasCreditReport(),
      credit_builder: hasSession() && this._credit_builder(),
    }),
  );

  constructor() {
    // The navigation comes after the page, because the page is what members came for. The way to it comes before both.
    afterNextRender(() => AppContainer()?.prepend(this._skip().nativeElement));
    inject(Failures).open.update((errors) => [...errors, ...lostAccess()]);
    watchForms();
    followFocus();
    answerOtherTabs();
    wide.addEventListener('change', ({ matches }) => this.is_wide.set(matches));
    const renew = (): void => renewQuietly(this._current);
    onChangeElsewhere(() => {
      if (document.hidden) document.addEventListener('visibilitychange', renew, { once: true });
      else renew();
    });
    this._router.events.subscribe((event) => {
      if (event instanceof ResolveEnd) this._AskAgain();
    });
    this._FollowDay();
    void nativeApp.IsCreditBuilderMode().then((on) => this._credit_builder.set(on));
    effect(() => {
      if (hasSession()) countStart();
    });
    effect(() => {
      if (hasSession() && this._state.active_page() === 'dashboard') whenQuiet(() => this._AskForReview());
    });
  }

  protected SkipToNavigation(): void {
    const find = (tab: string) => AppContainer()?.querySelector<HTMLElement>(tab);
    (find('.vlm-tab.active') ?? find('.vlm-tab'))?.focus();
  }

  /**
   * While the next page was loading, the member may have typed something on this one. After a step back, the app can't
   * stay here: a dialog that was opened since has taken the place of this page in the history.
   */
  private _AskAgain(): void {
    const navigation = this._router.currentNavigation();
    if (!this._current.leaving() || navigation?.trigger === 'popstate') return;
    if (!guardedForms().every((form) => form.mayLeave(false))) navigation?.abort();
  }

  /** An app that was left open overnight shows the new day's figures when the member returns. */
  private _FollowDay(): void {
    let day = new Date().toDateString();
    const check = async (): Promise<void> => {
      const today = new Date().toDateString();
      if (document.hidden || today === day || !hasSession()) return;
      day = today;
      dataChanged();
      await OnPullRefresh(document, this._router, this._current);
      // The session had ended overnight. After the next sign-in, the page returns as it was, and is still to be renewed.
      if (!hasSession()) day = '';
    };
    document.addEventListener('visibilitychange', () => void check());
    for (const back of ['$native:inforeground', '$native:lock:unlock', '$page:vlm:pageload'] as const)
      events.subscribe(back, () => void check());
  }

  private async _AskForReview(): Promise<void> {
    if (!(await takeReviewTurn()) || this._state.active_page() !== 'dashboard') return;
    const { UserReviewOv } = await import('./dialogs/user-review');
    await lockIsSetUp();
    await this._dialog.Ask(UserReviewOv);
  }
}
