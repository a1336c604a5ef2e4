import { NgComponentOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  Injector,
  signal,
  type Type,
  untracked,
  viewChild,
} from '@angular/core';
import { type Params, Router, RouterLink } from '@angular/router';
import vault from '@phosphor-icons/core/regular/vault.svg';
import { baseUrl } from '../../shared/core/addresses';
import { events } from '../../shared/core/events';
import { addressOf, navigateTo } from '../../shared/core/navigate';
import { importModule } from '../../shared/core/page-modules';
import { InkFrame } from '../../shared/display/ink-frame';
import { clearAllBodyScrollLocks, ngModalDialog } from '../../shared/overlay/modal-dialog';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { hasSession, isFullUser, isLoggedIn } from '../../shared/session/user-session';
import { isWeb } from '../../shared/util/platform';
import { NgSearchBoxComponent } from '../search-page/ng-search-box';
import { QfFeaturesChooseSection, QfFeaturesReviewsSection } from './homepage-features';
import { type FilmState, HomepageFilm } from './homepage-film';
import { type BoxSection, intros, pageLayout, swapped, type TileRecord } from './homepage-layout';
import { HomePageCofferly, HomePageSection, openTile } from './homepage-section';

type Tab = 'login' | 'signup';

export interface HomepageStart {
  query: Params;
  /** The sign-in, in place of the headline. */
  panel?: Type<unknown>;
  /** The page stands below a sign-in that is there already. */
  below?: true;
}

export class DataGuard extends RouteGuard<HomepageStart> {
  override readonly access = 'any';

  async onEnter({ query, segments: [, part] }: Address): Promise<HomepageStart> {
    if (part !== undefined && part !== 'myhub') redirectTo('/homepage');
    if (!part || hasSession()) return { query };
    const { LoginPanel } = await importModule<{ LoginPanel: Type<unknown> }>('modules:/Pages/homepage/app-login');
    return { query, panel: LoginPanel };
  }
}

const ended: FilmState = { vidPlaying: false, vidEnded: true, vidPaused: false };

/** What everybody can see: what the app is, what it finds for anyone, and the way in. */
@Component({
  selector: 'homepage-comp',
  imports: [
    HomePageCofferly,
    HomepageFilm,
    HomePageSection,
    InkFrame,
    NgComponentOutlet,
    NgSearchBoxComponent,
    ngModalDialog,
    QfFeaturesChooseSection,
    QfFeaturesReviewsSection,
    RouterLink,
  ],
  templateUrl: 'homepage.html',
  styleUrl: 'homepage.scss',
})
export class HomepageComp extends VelmoraPage<HomepageStart> {
  protected override readonly _needs_session = false;

  protected readonly headline = 'Know where you stand';
  protected readonly intros = intros;
  protected readonly box_sections = signal<readonly BoxSection[]>([]);
  protected readonly header = signal(ended);
  protected readonly logged_in = computed(hasSession);
  protected readonly full_user = computed(isFullUser);
  /** Neither a session nor an access token: there is nobody yet to add a transaction for. */
  protected readonly no_token = computed(() => !isLoggedIn());
  protected readonly fetchingdata = signal(false);
  protected readonly cofferly = computed((): TileRecord => ({
    icon: vault,
    label: 'Your own money, in Quillfin Cofferly',
    link: hasSession() ? '/dashboard' : '/applogin?cofferly=1',
  }));
  protected readonly OpenTile = ({ link }: TileRecord): void => openTile(link);

  protected readonly switch_to = computed((): Tab | undefined => {
    const { panel, query } = this.data();
    return panel && (query['tab'] === 'signup' ? 'signup' : 'login');
  });
  protected readonly panel_inputs = computed(() => ({
    with_remember: isWeb(),
    start: { query: this.data().query, form: this.switch_to() },
    switched: (tab: Tab): void => void this.OnTabSwitch(tab),
  }));

  private readonly _router = inject(Router);
  private readonly _injector = inject(Injector);
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _overlay = viewChild.required<ngModalDialog>('overlay');

  constructor() {
    super();
    this._InitiatePageLayout();
    const query = computed(() => this.data().query);
    effect(() => {
      const asked = query();
      untracked(() => {
        if ('refresh' in asked) this._InitiatePageLayout();
        else if ('add_transaction' in asked) void this.AddTransaction();
      });
    });
  }

  /** Both sections have to be there. */
  SwapSectionPosition<K extends keyof BoxSection>(key: K, value1: BoxSection[K], value2: BoxSection[K]): void {
    this.box_sections.update((all) => swapped(all, key, value1, value2));
  }

  protected resetVideo(): void {
    this.header.set(ended);
  }

  protected async OnTabSwitch(tab: Tab): Promise<void> {
    if (tab === this.switch_to()) return;
    const opens = !this.switch_to();
    const { tab: _, ...rest } = this.data().query;
    const queryParams = tab === 'signup' ? { ...rest, tab } : rest;
    await this._router.navigate(['/homepage/myhub'], { queryParams, replaceUrl: true });
    // What was tapped is gone.
    const focus = (): void => this._element.querySelector('input')?.focus();
    if (opens) afterNextRender(focus, { injector: this._injector });
  }

  protected async AddTransaction(): Promise<void> {
    if (this.no_token()) return this._SignInFirst();
    if (this.fetchingdata()) return;
    this.fetchingdata.set(true);
    const parts = await Promise.all([
      import('../../shared/transactions/create/create-transaction-ov'),
      import('../../shared/budget/transactions-service'),
      import('../../shared/data/account-data'),
    ]).catch(() => null);
    this.fetchingdata.set(false);
    if (!parts) return events.emit('$api:customFail');

    const [{ CreateTransactionOv }, { TransactionsService }, accountData] = parts;
    const service = this._injector.get(TransactionsService);
    if (!service.GetCategoryData().length) accountData.ClearTransactionsData();
    // The form fills as its lists come, and says so itself where they don't.
    accountData.GetTransactionDataExpiredSession(service, !hasSession()).catch(() => undefined);
    const created = await this._overlay().Ask(CreateTransactionOv, {}, { withclose: false });
    clearAllBodyScrollLocks();
    if (created) events.emit('$page:dataclear');
  }

  /** The address to come back to opens the form. */
  private _SignInFirst(): void {
    navigateTo(addressOf`/applogin?session_expire=1&redirect_to=${`${baseUrl()}/homepage?add_transaction=1`}`);
  }

  /** Members come to do something, visitors to compare. */
  private _InitiatePageLayout(): void {
    this.box_sections.set(pageLayout());
    if (this.full_user()) this.SwapSectionPosition('key', 'offers', 'tools');
  }
}

export const RoutePageModule = pageRoutes(HomepageComp, DataGuard);
