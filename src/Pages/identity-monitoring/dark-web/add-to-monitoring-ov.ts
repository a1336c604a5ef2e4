/*
 * Leads the member through adding or editing a monitored item. Input is checked first; types that
 * need proof then go through a code sent by phone or email. After that the item is saved through
 * the opener's `submitData`, and the dialog either polls for the first search result or goes
 * straight to the closing screen. The current screen decides what the next step does, and refusals
 * lead back to the screen whose field has to be corrected.
 */
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  Injector,
  type OnInit,
  signal,
  viewChild,
} from '@angular/core';
import shown from '@phosphor-icons/core/regular/eye.svg';
import hidden from '@phosphor-icons/core/regular/eye-slash.svg';
import type { Refused } from '../../../../contract/calls.ts';
import type { MonitorData, MonitorType } from '../../../../contract/monitoring.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { change, type Once } from '../../../shared/change/change';
import { pageParts } from '../../../shared/forms/page-parts';
import type { PlanKey } from '../../../shared/plans/plan-names';
import { CodeField } from '../../../shared/forms/code/code-field';
import { ResendButton } from '../../../shared/forms/code/resend-button';
import { Recaptcha } from '../../../shared/outside/recaptcha';
import { askBeforeLeaving } from '../../../shared/overlay/ask-before-leaving';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { phoneDigits } from '../../../shared/util/phone-number';
import { breachesText, checkOutcome } from './dark-web-check';
import type { ItemProof } from './monitoring-calls';
import { inputRule, itemProblem, monitor_types, nameOf, needsCode } from './monitor-types';

interface MonitoringInput {
  monitor_item: string;
  monitor_type: MonitorType;
  proof: ItemProof;
}

/**
 * The opener owns the data and this dialog works through its callbacks. While waiting for the
 * search, it calls `getMonitorData`, hands the answer to `updateData`, and then asks
 * `isNewItemExposed`. Without `getMonitorData` there is no waiting for a result.
 */
export interface AddToMonitoring {
  is_edit: boolean;
  edit_content?: string;
  type: MonitorType;
  plan: PlanKey;
  /** The types to choose from. If missing, all types are offered. */
  types?: readonly MonitorType[];
  submitData: (item: MonitoringInput, once: Once) => Promise<void>;
  /**
   * `api_data` is set during the search check, and missing when an item was saved without one.
   */
  updateData?: (item: { monitor_item: string; monitor_type: MonitorType; api_data?: MonitorData }) => void;
  getMonitorData?: () => Promise<MonitorData>;
  isNewItemExposed?: () => boolean;
  getNewItemExposedCount?: () => number;
}

/**
 * Stands in when a request fails over HTTP or a refusal brings no message.
 */
const wrong = 'Something went wrong.';
/** The service's other refusals can be shown as they are. */
const refusals: Record<string, string> = {
  'invalid code': 'This code isn’t right. Please check it, or request another one.',
  'limit exceeded': 'Too many wrong codes. Please try again later.',
};

/**
 * Adds an item to look for on the dark web: verifies that it belongs to the member, then shows what the first search
 * found.
 */
@Component({
  selector: 'add-to-monitoring-ov',
  imports: [CodeField, pageParts, Recaptcha, ResendButton],
  templateUrl: 'add-to-monitoring-ov.html',
  styleUrl: 'add-to-monitoring-ov.scss',
})
export class AddToMonitoringOv extends OverlayContent<AddToMonitoring, 'view-details'> implements OnInit {
  protected readonly shown = shown;
  protected readonly hidden = hidden;

  /**
   * 'verify-code' is skipped for types that need no code, and 'check-darkweb' for items that don't
   * wait for a search.
   */
  protected readonly screen = signal<'initial' | 'verify-code' | 'check-darkweb' | 'monitoring'>('initial');
  protected readonly monitor_type = signal<MonitorType>('email');
  protected readonly monitor_item = signal('');
  protected readonly verification_code = signal('');
  protected readonly needs_captcha = signal(false);
  protected readonly errors = signal({ monitor_item: '', verification_code: '' });
  private readonly _saving = change({
    send: (item: MonitoringInput, once) => this.data().submitData(item, once),
    says: ({ monitor_type }) => [`your ${nameOf(monitor_type).lower}`, 'was saved'],
    refused: ({ message }) => {
      this._Refused(message);
      return true;
    },
  });
  private readonly _sending_code = signal(false);
  /** True while this screen waits for a request. */
  protected readonly is_loading = computed(() => this._sending_code() || this._saving.busy());
  protected readonly _password_input_type = signal(false);
  /**
   * True from sending an item that waits for a search until the search has an outcome or the
   * attempt fails.
   */
  protected readonly dark_web_checking = signal(false);
  protected readonly dark_web_checking_timeout = signal(false);
  protected readonly item_found_on_dark_web = signal(false);
  protected readonly item_found_on_dark_web_count = signal(0);
  private _started: number | null = null;
  /** The item as it was last saved. */
  private _saved_item = '';
  /** The screen on which the member has sent the item. */
  private _from = this.screen();

  protected readonly rule = computed(() => inputRule(this.monitor_type()));
  protected readonly monitor_type_name = computed(() => nameOf(this.monitor_type()).title);
  protected readonly monitor_type_name_lower = computed(() => nameOf(this.monitor_type()).lower);
  protected readonly found_text = computed(() => breachesText(this.item_found_on_dark_web_count()));
  protected readonly choices = computed(() =>
    monitor_types.filter(({ value }) => this.data().types?.includes(value) ?? true),
  );
  protected readonly type_names = computed(() => this.choices().map(({ name }) => name));
  protected readonly type_values = computed(() => this.choices().map(({ value }) => value as string));

  private readonly _input = viewChild<ElementRef<HTMLInputElement>>('item');
  private readonly _code = viewChild(CodeField);
  private readonly _injector = inject(Injector);
  /**
   * Ends the polling in `_Check`, which would otherwise go on after the dialog is closed.
   */
  private _gone = false;

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => (this._gone = true));
    const now = this.monitor_item;
    // The callbacks read the current values when they are called, so they follow later edits and
    // saves.
    askBeforeLeaving({ now, saved: () => this._saved_item, sent: () => (this._saving.busy() ? now() : null) });
  }

  ngOnInit(): void {
    const { type, is_edit, edit_content } = this.data();
    // Has to come first: it empties the item, and it sets the type whose rule formats the content
    // below.
    this.changeMonitorType(type);
    if (is_edit && edit_content) this.monitor_item.set(this.rule().format?.(edit_content) ?? edit_content);
    // Taken after formatting, so that an item opened for editing and left alone equals its saved
    // value.
    this._saved_item = this.monitor_item();
  }

  protected changeMonitorType(type: string, reset_item = true): void {
    this.monitor_type.set(type as MonitorType);
    if (reset_item) this.monitor_item.set('');
    // True hides the characters, so a password starts out hidden each time the type is chosen.
    this._password_input_type.set(type === 'password');
    this._Clear();
  }

  /** Formatting inserts characters between the digits, so the caret has to move by as many places. */
  protected ItemInput(input: HTMLInputElement): void {
    this._Clear();
    const typed = input.value;
    const { format } = this.rule();
    const item = format?.(typed) ?? typed;
    const caret = input.selectionStart ?? typed.length;
    this.monitor_item.set(item);
    // Writing to the field would move the caret, so text that needs no formatting is left alone.
    if (item === typed) return;
    input.value = item;
    // If 4 typed characters become 6 and the caret was after the fourth, it moves to 4 + 2 = 6. If
    // formatting shortens the text, the difference counts as 0 and the caret keeps its number.
    const place = caret + Math.max(0, item.length - typed.length);
    input.setSelectionRange(place, place);
  }

  protected CodeInput(code: string): void {
    this._Clear();
    this.verification_code.set(code);
  }

  protected togglePasswordInputType(): void {
    this._password_input_type.update((hides) => !hides);
  }

  /** `captcha` is a token, once the service has asked for one. */
  protected async next(captcha?: string): Promise<void> {
    // Ignores repeated clicks while a code or an item is being sent.
    if (this.is_loading()) return;
    const type = this.monitor_type();
    if (this.screen() === 'initial') {
      const problem = itemProblem(type, this.monitor_item());
      if (problem) return this._Wrong('monitor_item', problem);
      // Nothing is saved yet at this point. The item is sent once the code has been entered, when
      // this method runs again on the 'verify-code' screen.
      if (needsCode(type)) return void (await this.sendVerificationCode());
      return this._sendUpdateData({}, true);
    }
    if (this.verification_code().length < 6)
      return this._Wrong('verification_code', 'Please enter the 6 digits of the code.');
    const proof = { verificationCode: this.verification_code(), captcha };
    // After a code, just an email waits for the search, and then only if the opener can fetch
    // results.
    await this._sendUpdateData(proof, type === 'email' && !!this.data().getMonitorData);
  }

  /** Returns false if the code couldn't be sent. */
  protected readonly sendVerificationCode = async (): Promise<boolean> => {
    if (this.is_loading()) return false;
    this._sending_code.set(true);
    const item = this.monitor_item();
    const to = this.monitor_type() === 'phone' ? { phoneNumber: phoneDigits(item) } : { email: item.trim() };
    const answer = await API.fetch({
      data: { action: 'send_verification_code', ...to, sendToPrimaryEmail: false },
      encryptprops: Object.keys(to),
      silent: true,
      events: false,
    }).catch((failure: unknown): Refused => {
      // An HTTP failure takes the form of a refusal, so both are handled by the same branch below.
      if (!(failure instanceof HttpFailure)) throw failure;
      return { error: true, message: wrong };
    });
    this._sending_code.set(false);
    if (answer.error) {
      const { message = wrong, errors } = answer;
      // The first field error wins, then our own text for a known message, then the message
      // itself. 'limit exceeded' without field errors becomes 'Too many wrong codes. Please try
      // again later.'
      const problem = errors?.[0]?.message ?? refusals[message] ?? message;
      // When a code is requested again, the problem belongs next to the code, as the item's field
      // is on another screen.
      this._Wrong(this.screen() === 'initial' ? 'monitor_item' : 'verification_code', problem);
      return false;
    }
    this.screen.set('verify-code');
    // The code field exists only after its screen has rendered. The injector is passed because
    // this runs outside an injection context.
    afterNextRender(() => this._code()?.focus(), { injector: this._injector });
    return true;
  };

  protected finish(result?: 'view-details'): void {
    this.closeDialog?.(result);
  }

  /** `waits`: whether to show the screen that waits for the first search. */
  private async _sendUpdateData(proof: ItemProof, waits: boolean): Promise<void> {
    const from = this.screen();
    const item = { monitor_item: this.monitor_item(), monitor_type: this.monitor_type() };
    this.needs_captcha.set(false);
    // Taken before the item is sent, so that `checkOutcome` can compare the search with a time
    // before the save.
    this._started = Date.now();
    // `_Refused` needs this, because the screen may already be 'check-darkweb' when the answer
    // arrives.
    this._from = from;
    if (waits) {
      this.dark_web_checking.set(true);
      this.screen.set('check-darkweb');
    }
    if (!(await this._saving.run({ ...item, proof }))) {
      this.dark_web_checking.set(false);
      // Leaves a screen that `_Refused` has chosen as it is, and otherwise takes the member off
      // the waiting screen.
      if (this.screen() === 'check-darkweb') this.screen.set(from);
      return;
    }
    this._saved_item = item.monitor_item;
    if (waits && this.data().getMonitorData) return this._Check(item);
    this.dark_web_checking.set(false);
    this.data().updateData?.(item);
    this.screen.set('monitoring');
  }

  /** Returns to the screen with the field that caused the problem. */
  private _Refused(problem: string): void {
    // The code isn't cleared here, since it is sent again together with the captcha token.
    if (problem.startsWith('captcha')) {
      this.screen.set('verify-code');
      return this.needs_captcha.set(true);
    }
    this.verification_code.set('');
    // After 'invalid code' on the code screen, the member stays there with an empty field. Other
    // problems, such as one with the item, lead back to the first screen.
    const is_code = this._from === 'verify-code' && /code|limit/.test(problem);
    this.screen.set(is_code ? 'verify-code' : 'initial');
    this._Wrong(is_code ? 'verification_code' : 'monitor_item', refusals[problem] ?? problem);
  }

  private async _Check(item: { monitor_item: string; monitor_type: MonitorType }): Promise<void> {
    const { getMonitorData, updateData, isNewItemExposed, getNewItemExposedCount } = this.data();
    let processed: number | null = null;
    let outcome: ReturnType<typeof checkOutcome> = 'again';
    while (outcome === 'again' && !this._gone) {
      const api_data = await getMonitorData?.().catch((failure: unknown) => {
        if (!(failure instanceof HttpFailure)) throw failure;
        return undefined;
      });
      // The item is already saved by now; what failed is fetching the result of the search.
      if (!api_data) {
        this.dark_web_checking.set(false);
        this.screen.set('initial');
        return this._Wrong('monitor_item', wrong);
      }
      // An answer without a timestamp keeps the one from an earlier round.
      processed = api_data.alertsProcessedTimestamp ?? processed;
      // Must run before the outcome is determined, so that the opener has the new data when it is
      // asked about the item.
      updateData?.({ ...item, api_data });
      outcome = checkOutcome(isNewItemExposed?.() ?? false, processed, this._started, Date.now());
    }
    this.item_found_on_dark_web.set(outcome === 'found');
    this.item_found_on_dark_web_count.set(outcome === 'found' ? (getNewItemExposedCount?.() ?? 0) : 0);
    this.dark_web_checking_timeout.set(outcome === 'timeout');
    this.dark_web_checking.set(false);
  }

  private _Clear(): void {
    this.errors.set({ monitor_item: '', verification_code: '' });
  }

  private _Wrong(name: 'monitor_item' | 'verification_code', message: string): void {
    // Keeps the other field's message, as `_Clear` is what empties both.
    this.errors.update((errors) => ({ ...errors, [name]: message }));
    const focus = () => (name === 'monitor_item' ? this._input()?.nativeElement.focus() : this._code()?.focus());
    // The field may be on a screen that was set just before, so the focus waits until it has
    // rendered.
    afterNextRender(focus, { injector: this._injector });
  }
}
