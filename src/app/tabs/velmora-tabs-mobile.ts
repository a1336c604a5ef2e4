import { Component } from '@angular/core';
import { Icon } from '../../shared/display/icon';
import { LocalStorage } from '../../shared/core/stored';
import { getSignOn } from '../../shared/session/user-session';
import { warmUp } from '../routes';
import { bottomTabs, more, type Tab } from './tab-list';
import { VelmoraTabs } from './velmora-tabs';

/** The bar at the bottom of a phone. */
@Component({
  selector: 'velmora-tabs-mobile',
  imports: [Icon],
  templateUrl: 'velmora-tabs.html',
  styleUrl: 'velmora-tabs.scss',
  host: { '(pointerdown)': '_WarmUp($event)' },
})
export class VelmoraTabsMobile extends VelmoraTabs {
  protected override readonly is_mobile_bottom_nav = true;

  /** The page's code comes while the finger is still on its tab. */
  protected _WarmUp({ target }: Event): void {
    const address = (target as Element).closest('a')?.getAttribute('href');
    if (address) void warmUp(`/${address}`);
  }

  protected override _Tabs(): Tab[] {
    getSignOn(); // tells when the choice changes
    const tabs = bottomTabs(this.state.rows(), this.holder(), LocalStorage.get('userBtmNav'));
    return relabelled([...tabs, more()], this.holder().has_debt);
  }
}

/** Short labels; and who has debts sees the plan for them in place of the cards. */
export function relabelled(tabs: Tab[], has_debt: boolean): Tab[] {
  const changes: Partial<Tab>[] = [{}, {}, { text: 'credit', text_after: 'analysis' }];
  if (has_debt) changes.push({ text: 'debt', text_after: 'payoff' }, { hidden: true });
  return tabs.map((tab, i) => ({ ...tab, ...changes[i] }));
}
