import { Location } from '@angular/common';
import {
  afterNextRender,
  Directive,
  effect,
  inject,
  Injector,
  input,
  type InputSignal,
  type OnInit,
  signal,
  type Type,
  type WritableSignal,
} from '@angular/core';
import { type FieldTree, form, readonly, type SchemaPath, validateTree } from '@angular/forms/signals';
import { Router, type Routes } from '@angular/router';
import type { Action, Answer, FieldError, Fields, Reply } from '../../../contract/calls.ts';
import { isOpen, type JoinOrigin, type JoinStep, type NextStep } from '../../../contract/joining.ts';
import { API, HttpFailure, type Once } from '../../shared/api/api';
import { RequestIds } from '../../shared/change/request-ids';
import { Cookies } from '../../shared/core/cookies';
import { events } from '../../shared/core/events';
import { inAppPath, navigateTo, pathOf } from '../../shared/core/navigate';
import { settings } from '../../shared/core/settings';
import { accepted } from '../../shared/data/data-module';
import { ProfileFetch } from '../../shared/data/profile-data';
import { AppData, type JoinData } from '../../shared/http/app-data';
import type { HttpAnswer } from '../../shared/http/http-module';
import { AppError, EndRegistration, ServerError } from '../../shared/join/join-module';
import { browserId } from '../../shared/outside/fingerprint';
import { CurrentPage } from '../../shared/page/current-page';
import { stillHere } from '../../shared/page/still-here';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { hasSession, isFullUser } from '../../shared/session/user-session';
import { Validators } from '../../shared/util/validators';
import { startAgain } from './recovery/texts';

/**
 * What one screen passes to the next during navigation. The browser stores it in its history, so it must never contain
 * secrets.
 */
export interface JoinState {
  transition?: 'fwd' | 'back';
  next?: string;
  email?: string;
  /** What the screens share. A reload clears it, and it is restored from here. */
  joined?: JoinData;
  [more: string]: unknown;
}

interface Extras {
  state?: JoinState;
  replaceUrl?: boolean;
}

/** The answer to any action: either success, or the refusal of that action. */
type Outcome<N extends Action> = { error?: undefined } | Extract<Reply<N>, { error: true }>;
export type Accepted<N extends Action> = Extract<Reply<N>, { error?: undefined }>;

export const tooManyCodes =
  'You have provided an incorrect code too many times. For your security please try again in 24 hours.';
export const wrongCode = 'The code provided is invalid';

/** The refusal of a step that the sign-up hasn't got to. */
const notYet = 'another step first';

/** Fields that are empty again when the member returns to the screen. */
const secrets = ['password', 'confirm_password', 'ssn', 'ssn1', 'birthday', 'code', 'answer'];

const never = new Promise<never>(() => undefined);

type Name<Input> = keyof Input & string;

/**
 * The base of the screens for joining. Each screen defines its request (`_GetParams`), its validation
 * (`_ValidateInputs`) and what happens after the answer (`_Accept`). Usually the answer names the next screen.
 */
@Directive()
export abstract class JoinPage<
  N extends Action = Action,
  Input extends object = object,
  Data = unknown,
> implements OnInit {
  readonly data = input.required<Data>();

  /** The action that `Submit` posts. */
  protected action: N | '' = '';
  protected _needs_session = false;
  protected readonly _basehref: string = 'join';
  /** These fields are encrypted in every request, no matter which screen sends it. */
  protected readonly _encryptparams: readonly string[] = ['email', 'phone'];
  protected readonly _apiencryptparams: readonly string[] = ['password', 'ssn', 'birthday', 'dobString'];
  protected readonly regex = { ...Validators, phone: /^[2-9]\d{9}$/, code: /^\d{6}$/, zip: /^\d{5}$/ };

  protected readonly input: WritableSignal<Input>;
  /** The same input for the template: each field with its error message. */
  protected readonly fields: FieldTree<Input>;
  readonly submitting = signal(false);
  readonly needcaptcha = signal(false);
  /** Errors from the service, listed above the button. */
  readonly error_list = signal<FieldError[]>([]);
  protected readonly state: JoinState;
  protected deviceId?: string;

  private readonly _injector = inject(Injector);
  private readonly _router = inject(Router);
  private readonly _location = inject(Location);
  private readonly _current = inject(CurrentPage);
  private readonly _is_here = stillHere();
  private readonly _screen = pathOf(this._router.currentNavigation()?.extractedUrl.toString() ?? this._router.url);
  /** Errors from the service, with the value that each refers to. When the value changes, the error disappears. */
  private readonly _service_errors = signal<Partial<Record<Name<Input>, { message: string; value: unknown }>>>({});
  private _captcha = '';
  /** The request that needs a captcha. It is repeated once that is solved. */
  private _waiting = (): unknown => this.Submit();

  /** `start` holds an initial value for each field. */
  // eslint-disable-next-line @angular-eslint/prefer-inject -- nothing to inject: the subclass passes it
  constructor(start: Input) {
    this.state = openedWith(this._router, this._location);
    if (this.state.joined && !AppData.hasGroup('join-data')) AppData.group('join-data', this.state.joined);
    this.input = signal({ ...start, ...AppData.group('join:/typed')?.[this._screen] });
    this.fields = form(this.input, (path) => {
      // Fields can't be changed while they are being sent.
      readonly(path as SchemaPath<Input>, () => this.submitting());
      validateTree(path as SchemaPath<Input>, ({ value, fieldTree }) =>
        (Object.keys(start) as Name<Input>[]).flatMap((name) => {
          const error = this._service_errors()[name];
          if (!error || error.value !== value()[name]) return [];
          return { kind: 'told', message: error.message, fieldTree: (fieldTree as FieldTree<object>)[name as never] };
        }),
      );
    });
    effect(() => this._KeepTyped(this.input()));
    browserId().then(
      (id) => (this.deviceId = id),
      () => undefined,
    );
  }

  ngOnInit(): void {
    events.emit('$page:vlm:tabs:mobnav', false);
    this._KeepForReload();
  }

  /** Lets the browser's history remember where the visitor is, and what they join for. */
  protected _KeepForReload(more: JoinState = {}): void {
    const joined = { ...this._JoinData(), formdata: undefined, lostpass: undefined };
    history.replaceState({ ...(history.state as object | null), joined, ...more }, '');
  }

  /** The fields of the request. */
  protected _GetParams(): Omit<Fields<N>, 'captcha'> {
    return this.input() as unknown as Fields<N>;
  }

  /** Validates the input and reports errors with `_SetError`. */
  protected _ValidateInputs?(): void;

  /**
   * Continues after a successful answer. If the answer names no next screen, the one that was passed to this screen
   * opens.
   */
  protected _Accept(answer: Accepted<N>): void {
    const { next = this.state.next ?? 'dashboard', data } = answer as NextStep;
    this._GoOn(next, { state: data });
  }

  /** Handles refusals that only this screen knows. Returns true if it has shown a message. */
  protected _Refused?(message: string, reply: Extract<Reply<N>, { error: true }>): boolean;

  async Submit(): Promise<void> {
    if (!this._AllowSubmit()) return;
    const answer = await this._Post();
    if (!answer || this._XhrErrorHandler(answer)) return;
    this._Accept(answer.data as Accepted<N>);
  }

  /** Posts the action. If there is no answer, it shows an error and returns undefined. */
  protected async _Post(): Promise<HttpAnswer<Reply<N>> | undefined> {
    const { action } = this;
    if (!action) return undefined;
    const captcha = this._Captcha();
    return this._Busy(
      (once) =>
        API.fetch<N>({
          data: { ...this._GetParams(), ...captcha, action } as { action: N } & Fields<N>,
          encryptprops: this._encryptparams,
          apiencryptprops: this._apiencryptparams,
          readheaders: true,
          needs_session: this._needs_session,
          ...once,
        }),
      action,
    );
  }

  /**
   * Runs a request with the button busy. Failures are shown like errors from the service. As with `change()`, the
   * service carries out the same input once, and this never resolves if the member has gone on to another page.
   */
  protected async _Busy<T>(
    ask: (once: Once) => Promise<T>,
    action: string,
    busy = this.submitting,
  ): Promise<T | undefined> {
    const ids = new RequestIds();
    busy.set(true);
    try {
      const answer = await ask(ids.once);
      const is_here = await this._is_here();
      // Visitors who come back and enter the same code get the same answer, though it can only be used once.
      ids.End(is_here);
      return is_here ? answer : await never;
    } catch (failure) {
      ids.End(false);
      // If the session is missing, the app is already opening the sign-in.
      if (!(failure instanceof HttpFailure && failure.type === 'session')) ServerError(failure, action);
      return undefined;
    } finally {
      busy.set(false);
    }
  }

  /** Returns false while a request is running or if fields are invalid. The first invalid field gets the focus. */
  protected _AllowSubmit(): boolean {
    if (this.submitting()) return false;
    this._ResetErrors();
    this._ValidateInputs?.();
    return this._ShowErrors();
  }

  protected _ResetErrors(): void {
    this._service_errors.set({});
    this.error_list.set([]);
  }

  protected _SetError(name: Name<Input>, message: string): void {
    this._service_errors.update((errors) => ({ ...errors, [name]: { message, value: this.input()[name] } }));
  }

  /** Shows the errors that were set. Returns false if there are any. */
  protected _ShowErrors(): boolean {
    this.fields().markAsTouched();
    const [first] = this.fields().errorSummary();
    first?.fieldTree().focusBoundControl();
    return !first;
  }

  /** For screens that continue with another question: moves the focus once that question is visible. */
  protected _FocusNext(name: Name<Input>): void {
    const field = (this.fields as unknown as Record<string, FieldTree<unknown>>)[name];
    afterNextRender(() => field?.().focusBoundControl(), { injector: this._injector });
  }

  protected _SetValidationErrors(list: FieldError[]): void {
    this.error_list.set(list);
  }

  /** Handles a refusal, and returns whether the answer was one. `again` repeats the request. */
  protected _XhrErrorHandler(answer: HttpAnswer<Outcome<N>>, again = (): unknown => this.Submit()): boolean {
    const { data } = answer;
    if (!data.error) return false;
    const { message = '', errors = [] } = data;
    if (this._Refused?.(message, data as Extract<Reply<N>, { error: true }>)) return true;
    if (message === 'joined already') EndRegistration();
    else if (message === notYet) navigateTo('/join', { method: 'replace' });
    else if (message === 'password needed')
      this._SetValidationErrors([{ message: 'This change needs your password.' }]);
    else if (message === 'validation error' && errors.length) this._SetValidationErrors(errors);
    else if (message === 'recovery expired' || message === 'not verified')
      this._SetValidationErrors([{ message: startAgain }]);
    else if (message.startsWith('captcha')) {
      this._waiting = again;
      this.needcaptcha.set(true);
    } else if (message === 'invalid code' && 'code' in this.input()) this._TellCode(wrongCode);
    else if (message === 'limit exceeded') {
      if ('code' in this.input()) this._TellCode(tooManyCodes);
      else this._SetValidationErrors([{ message: tooManyCodes }]);
    } else this._Unexpected(answer);
    return true;
  }

  /** Handles a refusal that no screen knows by saying that the problem is ours. */
  protected _Unexpected({ data, status, headers }: HttpAnswer<object>): void {
    AppError({ data, status, rayid: headers.get('CF-Ray') ?? undefined }, this.action);
  }

  /** Clears a refused code. Otherwise, typing over half of it would send a mixture of both. */
  protected _TellCode(message: string): void {
    this.input.update((typed) => ({ ...typed, code: '' }));
    this._SetError('code' as Name<Input>, message);
    this._ShowErrors();
  }

  /** Stores the input of a widget that isn't bound to `fields`. */
  FieldInput({ target }: { target: unknown }, name: Name<Input>): void {
    this.input.update((typed) => ({ ...typed, [name]: (target as { value: unknown }).value }));
  }

  /** A solved captcha is valid for one request, which is sent right away. */
  SubmitCaptcha(token: string): void {
    this._captcha = token;
    this.needcaptcha.set(false);
    this._waiting();
  }

  /** The solved captcha, for one request. */
  protected _Captcha(): { captcha?: string } {
    const captcha = this._captcha;
    this._captcha = '';
    return captcha ? { captcha } : {};
  }

  /** The next screen "dashboard" means that joining is complete. */
  protected _GoOn(next: string, extras?: Extras): void {
    if (next === 'dashboard') EndRegistration();
    else void this._NextScreen(next, extras);
  }

  /** Opens a screen of this flow, or an address outside it. */
  protected async _NextScreen(screen: string, { state, replaceUrl }: Extras = {}): Promise<void> {
    this.submitting.set(true);
    try {
      if (/^(http|\/)/.test(screen)) return leaveFor(screen);
      await this._router.navigateByUrl(`/${this._basehref}/${screen}`, {
        state: { transition: 'fwd', ...state },
        replaceUrl,
      });
    } catch {
      // If the next page fails to load, the app says so. This page must be usable again.
    } finally {
      this.submitting.set(false);
    }
  }

  /**
   * /join would send people who are signed in straight back to this screen. On the first page they can finish signing up
   * or log out.
   */
  Back(): void {
    this._current.Back(hasSession() ? '/' : undefined);
  }

  LogOut(): void {
    events.emit('$app:logout');
  }

  protected isTest(): boolean {
    const { test, testvalue } = AppData.group('join-data') ?? {};
    return settings.development && [test, testvalue].some(Boolean);
  }

  protected getTest(): string {
    return AppData.group('join-data')?.testvalue ?? 'yes';
  }

  protected _JoinData(more?: Partial<JoinData>): JoinData {
    const joined = { ...AppData.group('join-data'), ...more };
    if (more) AppData.group('join-data', joined);
    return joined;
  }

  /** Where the visitor came from. Light accounts don't send details of the device. */
  protected _Origin(): JoinOrigin {
    const { light_signup, budget_light_signup, from, redirect, key } = this._JoinData();
    const light = light_signup ?? budget_light_signup;
    const referredBy = Cookies.get('cy_friend');
    return {
      ...(light ? { full: false } : this.deviceId && { did: this.deviceId }),
      ...(from && { from }),
      ...(redirect && { redirect }),
      ...(key && { key }),
      ...(referredBy && { referredBy }),
    };
  }

  /** Remembers the input for members who return to this screen, except for secrets. */
  private _KeepTyped(input: Input): void {
    const typed = Object.fromEntries(Object.entries(input).filter(([name]) => !secrets.includes(name)));
    AppData.group('join:/typed', { ...AppData.group('join:/typed'), [this._screen]: typed });
  }
}

/** Leaves the app, but only for addresses on the web. Our own pages open in the app. */
export function leaveFor(address: string): void {
  const own = inAppPath(address);
  if (own) navigateTo(own);
  else if (/^https?:/.test(address)) window.open(address, '_top');
}

/** For the screens between the password and the start page. Their requests need the member's session. */
@Directive()
export abstract class JoinPageWithSession<
  N extends Action,
  Input extends object = object,
  Data = unknown,
> extends JoinPage<N, Input, Data> {
  protected override _needs_session = true;
}

/** The state passed during the current navigation. After a reload, it is the state that the browser stored. */
export const openedWith = (router: Router, location: Location): JoinState =>
  (router.currentNavigation()?.extras.state ?? location.getState() ?? {}) as JoinState;

type Screen = Type<{ data: InputSignal<unknown> }>;
type Needs = (state: JoinState, url: string) => boolean;

/**
 * The routes of a screen that loads no data before it opens. If something that it needs is missing, joining starts
 * over.
 */
function screenRoutes(page: Screen, access: 'any' | 'member', needs: Needs, otherwise: string): Routes {
  class ScreenGuard extends RouteGuard<null> {
    override readonly access = access;
    onEnter({ url }: Address): Promise<null> {
      if (!needs(openedWith(inject(Router), inject(Location)), url)) redirectTo(otherwise);
      return Promise.resolve(null);
    }
  }
  return pageRoutes<unknown>(page, ScreenGuard);
}

export const visitorScreen = (page: Screen, needs: Needs = () => true, otherwise = '/join'): Routes =>
  screenRoutes(page, 'any', needs, otherwise);
export const memberScreen = (page: Screen, needs: Needs = () => true): Routes =>
  screenRoutes(page, 'member', needs, '/join');

/** For guards of steps of the sign-up: whoever hasn't got there yet is taken to their own step. */
export async function checkStep(step: JoinStep): Promise<void> {
  // Between the steps, the service has chosen the screen. Without a transition, it may be a typed address.
  if (openedWith(inject(Router), inject(Location)).transition) return;
  const { registrationStatus } = await ProfileFetch(true);
  if (!isOpen(step, registrationStatus || 'name')) redirectTo('/join');
}

/** The routes of a step of the sign-up. Full members have passed it, and change such details in the settings. */
export function joiningScreen(page: Screen, step: JoinStep): Routes {
  class StepGuard extends RouteGuard<null> {
    async onEnter(): Promise<null> {
      if (isFullUser()) redirectTo('/');
      await checkStep(step);
      return null;
    }
  }
  return pageRoutes<unknown>(page, StepGuard);
}

/** What a step loads before it opens. Whoever hasn't got there yet is taken to their own step. */
export function acceptedStep<T extends object>(reply: Answer<T>): T {
  if (reply.error && reply.message === notYet) redirectTo('/join');
  return accepted(reply) as T;
}
