/*
 * Shows the user name and, on request, a field for a new one that the service checks before the
 * name is passed on. The typed text stays local until a check succeeds; then the name is emitted
 * and the field closes. The parent form calls Finish before saving, which starts a check or joins
 * one that is already running. A name that is refused later, during saving, comes back through an
 * input and reopens the field.
 */
import { Component, computed, effect, input, linkedSignal, output, signal, untracked } from '@angular/core';
import { API, HttpFailure } from '../../../shared/api/api';
import { ngFocus } from '../../../shared/directives/focus';
import { focusWrong } from '../../../shared/forms/focus-wrong';
import { pageParts } from '../../../shared/forms/page-parts';
import { askBeforeLeaving } from '../../../shared/overlay/ask-before-leaving';
import { focusInside } from '../../../shared/page/focus-inside';
import { keepFocus } from '../../../shared/page/return-focus';
import { userNameProblem } from '../../../shared/settings/texts';

/** Changes the user name. The service first checks that it isn't taken. */
@Component({
  selector: 'user-name-editor',
  imports: [ngFocus, pageParts],
  template: `
    @if (edit_username()) {
      <form novalidate (submit)="$event.preventDefault(); checkUserName()">
        <qf-text-field label="User name" autocomplete="username" [problem]="problem()" [(value)]="typed" />
        <div class="actions">
          @if (!refused()) {
            <button class="qf-button quiet" type="button" (click)="cancelPending()">Cancel</button>
          }
          <button class="qf-button tonal" [busy]="checkingUsr()">Use Name</button>
        </div>
      </form>
    } @else {
      <div class="name">
        <div>
          <div class="qf-support qf-muted">User name</div>
          <div class="qf-name">{{ username() }}</div>
        </div>
        <button
          class="qf-link"
          type="button"
          aria-label="Change user name"
          [focus-when]="was_open()"
          (click)="editPending()"
        >
          Change
        </button>
      </div>
    }
  `,
  styleUrl: 'user-name-editor.scss',
  host: { class: 'qf-card' },
})
export class UserNameEditor {
  readonly username = input.required<string>();
  /** The service has refused this name. */
  readonly refused = input(false);
  readonly usernameChange = output<string>();

  protected readonly edit_username = signal(false);
  protected readonly was_open = signal(false);
  protected readonly checkingUsr = signal(false);
  /**
   * The latest check, shared by everyone who asks while it runs. It starts out resolved.
   */
  private _check = Promise.resolve();
  protected readonly typed = signal('');
  /**
   * Typing clears the message, because any change of the text resets it. A check can still set it
   * in between.
   */
  protected readonly problem = linkedSignal({ source: this.typed, computation: () => '' });
  protected readonly pending = computed(() => this.typed().trim());
  private readonly _focus = focusInside();
  private readonly _focusWrong = focusWrong();

  constructor() {
    const now = (): string => (this.edit_username() ? this.pending() : this.username());
    askBeforeLeaving({ now, saved: this.username, sent: () => null });
    effect(() => {
      // Only the refusal may trigger this. Reopening reads the current user name, and if that were
      // tracked, a new one would run the effect again and overwrite the typed text.
      if (this.refused()) untracked(() => this._Reopen());
    });
  }

  private _Reopen(): void {
    // This has to come before the message is set: it changes the typed text, which would clear the
    // message again.
    this.editPending();
    this.problem.set('Please choose another name.');
    this._focusWrong();
  }

  protected editPending(): void {
    this.typed.set(this.username());
    this.edit_username.set(true);
    this._focus('input');
  }

  protected cancelPending(returns_focus = true): void {
    // Decides whether the Change button takes the focus when it reappears. Saving the whole form
    // passes false so that the focus isn't pulled here.
    this.was_open.set(returns_focus);
    this.edit_username.set(false);
  }

  /** Takes over a new name that is still being typed. Returns false if it can't be used. */
  async Finish(): Promise<boolean> {
    const isTyping = (): boolean => this.edit_username() && this.pending() !== this.username();
    // A successful check closes the field, so afterwards nothing counts as being typed. After a
    // refusal the field stays open with the new name and the result is false. An open field with
    // the unchanged name needs no check.
    if (isTyping()) await this.checkUserName(false);
    return !isTyping();
  }

  /** While a name is being checked, this only waits for the result. */
  protected checkUserName(returns_focus = true): Promise<void> {
    // A second call joins the running check, and its own returns_focus has no effect.
    if (!this.checkingUsr()) this._check = this._Check(returns_focus);
    return this._check;
  }

  private async _Check(returns_focus: boolean): Promise<void> {
    // Read once, so the emitted name is the one that was checked even if the text changes during
    // the request.
    const UserName = this.pending();
    // An unchanged name needs no request, unless it is the one that was refused.
    if (UserName === this.username() && !this.refused()) return this.cancelPending();
    // Has to be called before the request, since the answer is needed after the wait: whether the
    // focus may still be moved.
    const mayMoveFocus = keepFocus();
    const refuse = (message: string): void => {
      this.problem.set(message);
      if (mayMoveFocus()) this._focusWrong();
    };
    this.checkingUsr.set(true);
    try {
      const answer = await API.fetch({ data: { action: 'user-name-check', UserName }, events: false });
      if (answer.error) return refuse(userNameProblem(answer.message));
      this.usernameChange.emit(UserName);
      this.cancelPending(returns_focus && mayMoveFocus());
    } catch (failure) {
      // Only failed requests become a message at the field. Other errors reach the caller, and the
      // busy state ends in both cases.
      if (!(failure instanceof HttpFailure)) throw failure;
      refuse(failure.message);
    } finally {
      this.checkingUsr.set(false);
    }
  }
}
