import { NgComponentOutlet } from '@angular/common';
import { afterNextRender, Component, computed, ElementRef, inject, Injector, signal, type Type } from '@angular/core';
import { type Params, Router } from '@angular/router';
import { importModule } from '../../shared/core/page-modules';
import { captureException } from '../../shared/core/report';
import { InkFrame } from '../../shared/display/ink-frame';
import { pageParts } from '../../shared/forms/page-parts';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { hasSession, isVelmoraUser } from '../../shared/session/user-session';
import { afterPaint } from '../../shared/util/when-quiet';
import { type FilmState, HomepageFilm } from './homepage-film';

type Tab = 'login' | 'signup';

interface HomepageStart {
  query: Params;
  /** The sign-in panel, which replaces the headline in the phone app. */
  panel?: Type<unknown>;
  /** What this device knows of earlier sign-ins. */
  last?: object;
}

export class DataGuard extends RouteGuard<HomepageStart> {
  override readonly access = 'any';

  async onEnter({ query, segments: [, part] }: Address): Promise<HomepageStart> {
    if (part !== undefined && part !== 'myhub') redirectTo('/homepage');
    // Members whose session has ended see why, and the form to go on.
    if ((!part && query['session_expire'] !== '1') || hasSession()) return { query };
    const [{ LoginPanel }, { lastSignIn }] = await Promise.all([
      importModule<{ LoginPanel: Type<unknown> }>('modules:/Pages/homepage/app-login'),
      import('../../native/lock/last-sign-in'),
    ]);
    return { query, panel: LoginPanel, last: await lastSignIn() };
  }
}

const ended: FilmState = { vidPlaying: false, vidEnded: true, vidPaused: false };

/** The public homepage: what the app is, the sign-in, and below them the tools and offers that everyone can use. */
@Component({
  selector: 'homepage-comp',
  imports: [HomepageFilm, InkFrame, NgComponentOutlet, pageParts],
  templateUrl: 'homepage.html',
  styleUrl: 'homepage.scss',
})
export class HomepageComp extends VelmoraPage<HomepageStart> {
  protected override readonly _needs_session = false;

  protected readonly headline = 'Know where you stand';
  protected readonly header = signal(ended);
  protected readonly logged_in = computed(hasSession);
  protected readonly has_joined = computed(isVelmoraUser);

  protected readonly switch_to = computed((): Tab | undefined => {
    const { panel, query } = this.data();
    return panel && (query['tab'] === 'signup' ? 'signup' : 'login');
  });
  protected readonly panel_inputs = computed(() => ({
    start: { query: this.data().query, form: this.switch_to(), ...this.data().last },
    switched: (tab: Tab): void => void this.OnTabSwitch(tab),
  }));

  /** Loaded after the first paint, because hardly any of it is visible until the visitor scrolls. */
  protected readonly sections = signal<Type<unknown> | null>(null);
  protected readonly sections_inputs = computed(() => ({
    query: this.data().query,
    below_sign_in: Boolean(this.data().panel),
  }));

  private readonly _router = inject(Router);
  private readonly _injector = inject(Injector);
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    super();
    afterPaint()
      .then(() => import('./homepage-sections'))
      .then(({ HomepageSections }) => this.sections.set(HomepageSections), captureException);
  }

  protected resetVideo(): void {
    this.header.set(ended);
  }

  protected async OnTabSwitch(tab: Tab): Promise<void> {
    if (tab === this.switch_to()) return;
    const opens = !this.switch_to();
    // null removes the parameter from the address.
    const queryParams = { ...this.data().query, tab: tab === 'signup' ? tab : null };
    await this._router.navigate(['/homepage/myhub'], { queryParams, replaceUrl: true });
    // The button that had the focus has disappeared, so the panel gets it.
    const focus = (): void => this._element.querySelector<HTMLElement>('.panel')?.focus();
    if (opens) afterNextRender(focus, { injector: this._injector });
  }
}

export const RoutePageModule = pageRoutes(HomepageComp, DataGuard);
