import { Component, computed, effect, inject, Injector, runInInjectionContext } from '@angular/core';
import { Speak } from '../../native/app-accessibility';
import { LocalStorage } from '../../shared/core/stored';
import { pageParts } from '../../shared/forms/page-parts';
import { getSignOn } from '../../shared/session/user-session';
import { whenQuiet } from '../../shared/util/when-quiet';
import { warmUp } from '../routes';
import { bottomTabs, more, type Tab } from './tab-list';
import { VelmoraTabs } from './velmora-tabs';

/** The bar at the bottom of a phone. */
@Component({
  selector: 'velmora-tabs-mobile',
  imports: [pageParts],
  templateUrl: 'velmora-tabs.html',
  styleUrl: 'velmora-tabs.scss',
})
export class VelmoraTabsMobile extends VelmoraTabs {
  protected override readonly is_mobile_bottom_nav = true;
  private readonly _injector = inject(Injector);

  constructor() {
    super();
    whenQuiet(() => this._WarmUp());
    effect(() => {
      if (this.active_page() === 'dashboard') whenQuiet(() => this._AskAhead());
    });
    const open = computed(() => this.navigations().find(({ active }) => active)?.text);
    effect(() => {
      if (open()) void Speak(`Showing ${open()} tab`);
    });
  }

  /** Loads the code of the pages in the bar, one after the other, because the member is only a tap away from them. */
  private async _WarmUp(): Promise<void> {
    for (const { route, hidden } of this.navigations()) if (!hidden) await warmUp(`/${route}`);
  }

  /**
   * Many members go on from the dashboard to another tab, so what these pages show first is requested while they are
   * still there, one page after the other.
   */
  private async _AskAhead(): Promise<void> {
    for (const { route, hidden } of this.navigations()) {
      if (hidden) continue;
      const page = await warmUp(`/${route}`);
      if (this.active_page() !== 'dashboard') return;
      // If this fails, opening the page asks again and shows why.
      if (page?.prepare) await runInInjectionContext(this._injector, page.prepare).catch(() => undefined);
    }
  }

  protected override _Tabs(): Tab[] {
    getSignOn(); // This signal changes when the member chooses another tab.
    const tabs = bottomTabs(this.state.rows(), this.holder(), LocalStorage.get('userBtmNav'));
    return relabelled([...tabs, more()], this.holder().has_debt);
  }
}

/** Shortens the labels. Members with debts see the payoff plan instead of the cards. */
export function relabelled(tabs: Tab[], has_debt: boolean): Tab[] {
  const changes: Partial<Tab>[] = [{}, {}, { text: 'credit', text_after: 'analysis' }];
  if (has_debt) changes.push({ text: 'debt', text_after: 'payoff' }, { hidden: true });
  return tabs.map((tab, i) => ({ ...tab, ...changes[i] }));
}
