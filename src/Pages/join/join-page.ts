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
import type { Action, FieldError, Fields, Reply } from '../../../contract/calls.ts';
import type { JoinOrigin, NextStep } from '../../../contract/joining.ts';
import { API, HttpFailure } from '../../shared/api/api';
import { events } from '../../shared/core/events';
import { inAppPath, navigateTo, pathOf } from '../../shared/core/navigate';
import { settings } from '../../shared/core/settings';
import { AppData, type JoinData } from '../../shared/http/app-data';
import type { HttpAnswer } from '../../shared/http/http-module';
import { AppError, EndRegistration, ServerError } from '../../shared/join/join-module';
import { browserId } from '../../shared/outside/fingerprint';
import { CurrentPage } from '../../shared/page/current-page';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { isFullUser } from '../../shared/session/user-session';
import { Validators } from '../../shared/util/validators';

/** What the screens hand to each other in the navigation. The browser keeps it: never a secret. */
export interface JoinState {
  transition?: 'fwd' | 'back';
  next?: string;
  email?: string;
  [more: string]: unknown;
}

interface Extras {
  state?: JoinState;
  replaceUrl?: boolean;
}

/** Of whatever was asked: what was refused, or that nothing was. */
type Outcome<N extends Action> = { error?: undefined } | Extract<Reply<N>, { error: true }>;
export type Accepted<N extends Action> = Extract<Reply<N>, { error?: undefined }>;

export const tooManyCodes =
  'You have provided an incorrect code too many times. For your security please try again in 24 hours.';
export const wrongCode = 'The code provided is invalid';

/** Fields that nobody finds again when they come back. */
const secrets = ['password', 'confirm_password', 'ssn', 'ssn1', 'birthday', 'code', 'answer'];

type Name<Input> = keyof Input & string;

/**
 * The base of the join screens. A screen says what it asks (`_GetParams`), what is wrong with what was typed
 * (`_ValidateInputs`), and what it does with the answer (`_Accept`): usually the answer names the next screen.
 */
@Directive()
export abstract class JoinPage<
  N extends Action = Action,
  Input extends object = object,
  Data = unknown,
> implements OnInit {
  readonly data = input.required<Data>();

  /** What `Submit` posts. */
  protected action: N | '' = '';
  protected _needs_session = false;
  protected readonly _basehref: string = 'join';
  /** Enciphered wherever they stand, whichever screen sends them. */
  protected readonly _encryptparams: readonly string[] = ['email', 'phone'];
  protected readonly _apiencryptparams: readonly string[] = ['password', 'ssn', 'birthday', 'dobString'];
  protected readonly regex = { ...Validators, phone: /^[2-9]\d{9}$/, code: /^\d{6}$/, zip: /^\d{5}$/ };

  protected readonly input: WritableSignal<Input>;
  /** The same for the template: each field with its message. */
  protected readonly fields: FieldTree<Input>;
  readonly submitting = signal(false);
  readonly needcaptcha = signal(false);
  /** What the service found wrong, as a list over the button. */
  readonly error_list = signal<FieldError[]>([]);
  protected readonly state: JoinState;
  protected deviceId?: string;

  private readonly _injector = inject(Injector);
  private readonly _router = inject(Router);
  private readonly _location = inject(Location);
  private readonly _current = inject(CurrentPage);
  private readonly _screen = pathOf(this._router.currentNavigation()?.extractedUrl.toString() ?? this._router.url);
  /** A message belongs to what it was said of: with the next letter it is gone. */
  private readonly _told = signal<Partial<Record<Name<Input>, { message: string; value: unknown }>>>({});
  private _captcha = '';
  private _request = { typed: '', id: '' };

  /** `start` holds a value for each field. */
  // eslint-disable-next-line @angular-eslint/prefer-inject -- nothing to inject: the screen gives it
  constructor(start: Input) {
    this.state = openedWith(this._router, this._location);
    this.input = signal({ ...start, ...AppData.group('join:/typed')?.[this._screen] });
    this.fields = form(this.input, (path) => {
      // What is on its way stays as it is.
      readonly(path as SchemaPath<Input>, () => this.submitting());
      validateTree(path as SchemaPath<Input>, ({ value, fieldTree }) =>
        (Object.keys(start) as Name<Input>[]).flatMap((name) => {
          const told = this._told()[name];
          if (!told || told.value !== value()[name]) return [];
          return { kind: 'told', message: told.message, fieldTree: (fieldTree as FieldTree<object>)[name as never] };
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
  }

  /** The fields of the request. */
  protected _GetParams(): Omit<Fields<N>, 'captcha'> {
    return this.input() as unknown as Fields<N>;
  }

  /** Looks at what was typed and says what is wrong with it: see `_SetError`. */
  protected _ValidateInputs?(): void;

  /** Goes on after an answer without `error`. Without a next screen the one counts that this one was opened with. */
  protected _Accept(answer: Accepted<N>): void {
    const { next = this.state.next ?? 'dashboard', data } = answer as NextStep;
    this._GoOn(next, { state: data });
  }

  /** What only this screen knows to say to a refusal. True: it has been said. */
  protected _Refused?(message: string, reply: Extract<Reply<N>, { error: true }>): boolean;

  async Submit(): Promise<void> {
    if (!this._AllowSubmit()) return;
    const answer = await this._Post();
    if (!answer || this._XhrErrorHandler(answer)) return;
    this._Accept(answer.data as Accepted<N>);
  }

  /** Posts the action. Without an answer it has said so, and gives nothing. */
  protected async _Post(): Promise<HttpAnswer<Reply<N>> | undefined> {
    const { action, _captcha: captcha } = this;
    if (!action) return undefined;
    this._captcha = '';
    return this._Busy(
      () =>
        API.fetch<N>({
          data: { ...this._GetParams(), ...(captcha && { captcha }), action } as { action: N } & Fields<N>,
          encryptprops: this._encryptparams,
          apiencryptprops: this._apiencryptparams,
          readheaders: true,
          needs_session: this._needs_session,
          events: false,
        }),
      action,
    );
  }

  /** Runs a request with the button busy. What fails outright is said like any error of the service. */
  protected async _Busy<T>(ask: () => Promise<T>, action: string, busy = this.submitting): Promise<T | undefined> {
    busy.set(true);
    try {
      return await ask();
    } catch (failure) {
      // For want of a session the sign-in is on its way.
      if (!(failure instanceof HttpFailure && failure.type === 'session')) ServerError(failure, action);
      return undefined;
    } finally {
      busy.set(false);
    }
  }

  /** Not while something is on its way; wrong fields say so, and the first one gets the focus. */
  protected _AllowSubmit(): boolean {
    if (this.submitting()) return false;
    this._ResetErrors();
    this._ValidateInputs?.();
    return this._ShowErrors();
  }

  protected _ResetErrors(): void {
    this._told.set({});
    this.error_list.set([]);
  }

  protected _SetError(name: Name<Input>, message: string): void {
    this._told.update((told) => ({ ...told, [name]: { message, value: this.input()[name] } }));
  }

  /** Shows the messages that were set. False when there is one. */
  protected _ShowErrors(): boolean {
    this.fields().markAsTouched();
    const [first] = this.fields().errorSummary();
    first?.fieldTree().focusBoundControl();
    return !first;
  }

  /** For a screen that goes on to its next question: the focus follows once that shows. */
  protected _FocusNext(name: Name<Input>): void {
    const field = (this.fields as unknown as Record<string, FieldTree<unknown>>)[name];
    afterNextRender(() => field?.().focusBoundControl(), { injector: this._injector });
  }

  protected _SetValidationErrors(list: FieldError[]): void {
    this.error_list.set(list);
  }

  /** Sees to a refusal, and says whether it was one. */
  protected _XhrErrorHandler(answer: HttpAnswer<Outcome<N>>): boolean {
    const { data } = answer;
    if (!data.error) return false;
    const { message = '', errors = [] } = data;
    if (this._Refused?.(message, data as Extract<Reply<N>, { error: true }>)) return true;
    if (message === 'validation error' && errors.length) this._SetValidationErrors(errors);
    else if (message.startsWith('captcha')) this.needcaptcha.set(true);
    else if (message === 'invalid code' && 'code' in this.input()) this._TellCode(wrongCode);
    else if (message === 'limit exceeded') {
      if ('code' in this.input()) this._TellCode(tooManyCodes);
      else this._SetValidationErrors([{ message: tooManyCodes }]);
    } else this._Unexpected(answer);
    return true;
  }

  /** A refusal that no screen knows: the trouble is ours. */
  protected _Unexpected({ data, status, headers }: HttpAnswer<object>): void {
    AppError({ data, status, rayid: headers.get('CF-Ray') ?? undefined }, this.action);
  }

  /** A refused code makes room for the next one: half of it typed over would be sent at once. */
  protected _TellCode(message: string): void {
    this.input.update((typed) => ({ ...typed, code: '' }));
    this._SetError('code' as Name<Input>, message);
    this._ShowErrors();
  }

  /** Takes what was typed into a widget that isn't bound to `fields`. */
  FieldInput({ target }: { target: unknown }, name: Name<Input>): void {
    this.input.update((typed) => ({ ...typed, [name]: (target as { value: unknown }).value }));
  }

  /** A solved captcha goes along with one request, which is sent at once. */
  SubmitCaptcha(token: string): void {
    this._captcha = token;
    this.needcaptcha.set(false);
    void this.Submit();
  }

  /** "dashboard" is the end of joining. */
  protected _GoOn(next: string, extras?: Extras): void {
    if (next === 'dashboard') EndRegistration();
    else void this._NextScreen(next, extras);
  }

  /** Opens a screen of this flow, or an address outside of it. */
  protected async _NextScreen(screen: string, { state, replaceUrl }: Extras = {}): Promise<void> {
    this.submitting.set(true);
    try {
      if (/^(http|\/)/.test(screen)) return leaveFor(screen);
      await this._router.navigateByUrl(`/${this._basehref}/${screen}`, {
        state: { transition: 'fwd', ...state },
        replaceUrl,
      });
    } catch {
      // The page couldn't be loaded, which the app says: this one can be used again.
    } finally {
      this.submitting.set(false);
    }
  }

  Back(): void {
    this._current.Back();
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

  /** One for each text that is sent: the same again, after a lost answer, does nothing twice. */
  protected _RequestId(typed: string): string {
    if (typed !== this._request.typed) this._request = { typed, id: crypto.randomUUID() };
    return this._request.id;
  }

  /** What the visitor came with. A light account brings no device. */
  protected _Origin(): JoinOrigin {
    const { light_signup, budget_light_signup, from, redirect, key } = this._JoinData();
    const light = light_signup ?? budget_light_signup;
    return {
      ...(light ? { full: false } : this.deviceId && { did: this.deviceId }),
      ...(from && { from }),
      ...(redirect && { redirect }),
      ...(key && { key }),
    };
  }

  /** Who comes back to this screen finds what was typed, but no secret. */
  private _KeepTyped(input: Input): void {
    const typed = Object.fromEntries(Object.entries(input).filter(([name]) => !secrets.includes(name)));
    AppData.group('join:/typed', { ...AppData.group('join:/typed'), [this._screen]: typed });
  }
}

/** Only what is on the web can be left for; our own pages stay in the app. */
export function leaveFor(address: string): void {
  const own = inAppPath(address);
  if (own) navigateTo(own);
  else if (/^https?:/.test(address)) window.open(address, '_top');
}

/** For the screens between password and start page, whose requests are the member's. */
@Directive()
export abstract class JoinPageWithSession<
  N extends Action,
  Input extends object = object,
  Data = unknown,
> extends JoinPage<N, Input, Data> {
  protected override _needs_session = true;
}

/** The state of a navigation under way; after a reload the one that the browser kept. */
export const openedWith = (router: Router, location: Location): JoinState =>
  (router.currentNavigation()?.extras.state ?? location.getState() ?? {}) as JoinState;

type Screen = Type<{ data: InputSignal<unknown> }>;
type Needs = (state: JoinState, url: string) => boolean;

/** The routes of a screen that gathers nothing before it opens. When it lacks what it needs, joining begins anew. */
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
/** A question of the sign-up. The way back doesn't lead there once the member has joined. */
export const joiningScreen = (page: Screen): Routes =>
  screenRoutes(page, 'member', () => !isFullUser() || inject(Router).currentNavigation()?.trigger !== 'popstate', '/');
