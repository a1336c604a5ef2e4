import { Component, computed, signal } from '@angular/core';
import { events } from '../../../shared/core/events';
import { pageParts } from '../../../shared/forms/page-parts';
import { followFragment } from '../../../shared/page/follow-fragment';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { hasSession } from '../../../shared/session/user-session';
import { isNativeApp } from '../../../shared/util/platform';
import { SettingsHead } from '../../../shared/settings/settings-head';
import { documents, legalKey, type LegalKey } from './documents';
import { LegalBaseComponent } from './legal-base';

class LegalGuard extends RouteGuard<LegalKey> {
  override readonly access = 'any';

  onEnter({ params }: Address): Promise<LegalKey> {
    return Promise.resolve(legalKey(params['document'] as string | undefined));
  }
}

@Component({
  selector: 'settings-legal',
  imports: [LegalBaseComponent, pageParts, SettingsHead],
  template: `
    <settings-head
      [title]="documents[data()].title"
      [to]="member() ? 'All Settings' : 'More'"
      [address]="member() ? '/settings/main' : '/settings'"
    />
    <div class="qf-main narrow">
      <article class="qf-card"><legal-base [key]="data()" /></article>
      <nav class="qf-card" aria-label="Other documents">
        @for (key of others(); track key) {
          <a class="qf-link" [routerLink]="'/settings/legal/' + key">{{ documents[key].title }}</a>
        }
      </nav>
      @if (is_native) {
        <div class="device qf-caption qf-muted">
          <button class="qf-link" type="button" [busy]="clearing()" (click)="clearPrefs()">Clear preferences</button>
          <div>Removes the PIN and the sign-in stored on this phone, and restarts the app.</div>
        </div>
      }
    </div>
  `,
  styles: `
    .qf-main {
      gap: var(--qf-3);
    }
    nav {
      display: grid;
      justify-items: start;
      gap: 20px;
    }
    .device {
      padding: 12px 4px;
      text-align: center;
    }
  `,
})
export class SettingsLegal extends VelmoraPage<LegalKey> {
  protected override readonly _needs_session = false;

  protected readonly documents = documents;
  protected readonly is_native = isNativeApp();
  protected readonly member = computed(hasSession);
  protected readonly others = computed(() =>
    (Object.keys(documents) as LegalKey[]).filter((key) => key !== this.data() && key !== 'privacy-old'),
  );
  protected readonly clearing = signal(false);

  constructor() {
    super();
    followFragment();
  }

  protected async clearPrefs(): Promise<void> {
    if (this.clearing()) return;
    this.clearing.set(true);
    try {
      const [{ resetKeys }, { RestartApp }] = await Promise.all([
        import('../../../native/app-auth'),
        import('../../../native/app-updater'),
      ]);
      await resetKeys();
      setTimeout(() => void RestartApp(), 200);
    } catch {
      this.clearing.set(false);
      events.emit('$app:error', { content: "This couldn't be cleared. Please try again.", generic: false });
    }
  }
}

export const RoutePageModule = pageRoutes(SettingsLegal, LegalGuard);
