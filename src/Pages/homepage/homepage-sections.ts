import {
  booleanAttribute,
  Component,
  computed,
  effect,
  inject,
  Injector,
  input,
  signal,
  untracked,
} from '@angular/core';
import type { Params } from '@angular/router';
import vault from '@phosphor-icons/core/regular/vault.svg';
import { baseUrl } from '../../shared/core/addresses';
import { events } from '../../shared/core/events';
import { addressOf, navigateTo } from '../../shared/core/navigate';
import { clearAllBodyScrollLocks, dialogHost } from '../../shared/overlay/modal-dialog';
import { hasSession, isFullUser, isLoggedIn, mayEdit } from '../../shared/session/user-session';
import { NgSearchBoxComponent } from '../search-page/ng-search-box';
import { QfFeaturesChooseSection, QfFeaturesReviewsSection } from './homepage-features';
import { type BoxSection, intros, pageLayout, swapped, type TileRecord } from './homepage-layout';
import { HomePageCofferly, HomePageSection, openTile } from './homepage-section';

/** The homepage below its headline, or below the sign-in on phones: search, tiles and reasons to join. */
@Component({
  selector: 'homepage-sections',
  imports: [HomePageCofferly, HomePageSection, NgSearchBoxComponent, QfFeaturesChooseSection, QfFeaturesReviewsSection],
  templateUrl: 'homepage-sections.html',
  styleUrl: 'homepage-sections.scss',
})
export class HomepageSections {
  /** The query of the page's address. */
  readonly query = input<Params>({});
  readonly below_sign_in = input(false, { transform: booleanAttribute });

  protected readonly intros = intros;
  protected readonly box_sections = signal<readonly BoxSection[]>([]);
  protected readonly logged_in = computed(hasSession);
  protected readonly full_user = computed(isFullUser);
  protected readonly may_add = computed(() => this.logged_in() && this.full_user() && mayEdit());
  /** Without a session or an access token, we don't know whose transaction to add. */
  protected readonly no_token = computed(() => !isLoggedIn());
  protected readonly fetchingdata = signal(false);
  protected readonly cofferly = computed((): TileRecord => ({
    icon: vault,
    label: 'Your own money, in Quillfin Cofferly',
    link: hasSession() ? '/dashboard' : '/applogin?cofferly=1',
  }));
  protected readonly OpenTile = ({ link }: TileRecord): void => openTile(link);

  private readonly _injector = inject(Injector);
  private readonly _dialog = dialogHost();

  constructor() {
    effect(() => {
      const query = this.query();
      untracked(() => {
        this._InitiatePageLayout();
        if (!('refresh' in query) && 'add_transaction' in query) void this.AddTransaction();
      });
    });
  }

  /** Swaps two sections. If one of them is missing, nothing changes. */
  SwapSectionPosition<K extends keyof BoxSection>(key: K, value1: BoxSection[K], value2: BoxSection[K]): void {
    this.box_sections.update((all) => swapped(all, key, value1, value2));
  }

  protected async AddTransaction(): Promise<void> {
    if (this.no_token()) return this._SignInFirst();
    if (this.fetchingdata()) return;
    this.fetchingdata.set(true);
    const parts = await Promise.all([
      import('../../shared/transactions/create/create-transaction-ov'),
      import('../../shared/money/transactions-service'),
      import('../../shared/data/account-data'),
    ]).catch(() => null);
    this.fetchingdata.set(false);
    if (!parts) return events.emit('$api:customFail');

    const [{ CreateTransactionOv }, { TransactionsService }, accountData] = parts;
    const service = this._injector.get(TransactionsService);
    if (!service.GetCategoryData().length) accountData.ClearTransactionsData();
    // The form opens before its suggestions have loaded, and also works without them.
    accountData.GetTransactionDataExpiredSession(service, !hasSession()).catch(() => undefined);
    const created = await this._dialog.Ask(CreateTransactionOv, {}, { withclose: false, fullscreen: true });
    clearAllBodyScrollLocks();
    if (created) events.emit('$page:dataclear');
  }

  /** After signing in, the member returns to an address that opens the form. */
  private _SignInFirst(): void {
    navigateTo(addressOf`/applogin?session_expire=1&redirect_to=${`${baseUrl()}/homepage?add_transaction=1`}`);
  }

  /** Members see the tools first, visitors see the offers first. */
  private _InitiatePageLayout(): void {
    this.box_sections.set(pageLayout());
    if (this.full_user()) this.SwapSectionPosition('key', 'offers', 'tools');
  }
}
