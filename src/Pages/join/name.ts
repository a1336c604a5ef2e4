import { Component, computed, signal } from '@angular/core';
import check from '@phosphor-icons/core/regular/check.svg';
import { navigateTo } from '../../shared/core/navigate';
import { pageParts } from '../../shared/forms/page-parts';
import { isLightEnhanced } from '../../shared/session/user-session';
import { JoinPageWithSession, joiningScreen } from './join-page';
import { JoinScreen } from './join-screen';
import { knownName } from './known-name';

/** The features of a full account. The first ones are visible right away. */
const budgetingFeatures = [
  'Free credit score and report',
  'Spending and income at a glance',
  'A budget that follows your months',
  'Goals, and a way out of debt',
  'Net worth with all your accounts',
  'Alerts when something changes on your report',
];
const at_first = 3;

@Component({
  selector: 'name-page',
  imports: [JoinScreen, pageParts],
  templateUrl: 'name.html',
  styleUrl: 'features.scss',
})
export class NamePage extends JoinPageWithSession<'join-name', { first_name: string; last_name: string }> {
  protected override action = 'join-name' as const;
  protected readonly check = check;
  /** True if a member with a light account comes from a page of the app, not from the previous step. */
  private readonly _is_light = isLightEnhanced();
  protected readonly expand_features = signal(false);
  protected readonly features = computed(() =>
    this.expand_features() ? budgetingFeatures : budgetingFeatures.slice(0, at_first),
  );

  constructor() {
    const { first, last } = knownName();
    super({ first_name: first, last_name: last });
  }

  /** For everybody else, the screens before this one are done: their address and password are known. */
  override Back(): void {
    if (this._is_light) super.Back();
    else navigateTo('/', { method: 'replace' });
  }

  protected override _ValidateInputs(): void {
    const { first_name, last_name } = this.input();
    for (const [name, value, what] of [
      ['first_name', first_name, 'first name'],
      ['last_name', last_name, 'last name'],
    ] as const) {
      if (!value.trim()) this._SetError(name, `Please enter your ${what}`);
      else if (!this.regex.name.test(value)) this._SetError(name, `Please enter your ${what} with letters only`);
    }
  }
}

export const RoutePageModule = joiningScreen(NamePage, 'name');
