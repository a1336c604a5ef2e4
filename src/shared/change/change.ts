import { afterNextRender, ApplicationRef, inject, signal } from '@angular/core';
import { HttpFailure, type Once } from '../api/api';
import { isTemporary } from '../http/failure';
import { ChangesUnderWay } from '../overlay/overlay-content';
import { Toast } from '../overlay/toast';
import { CurrentPage } from '../page/current-page';
import { renewQuietly } from '../page/renew-quietly';
import { stillHere } from '../page/still-here';
import { forgetUse } from '../page/unsaved';
import { isSame } from '../util/diff';
import { attempt } from './request-ids';

export type { Once } from '../api/api';

export interface ChangeOptions<Input, Answer> {
  /**
   * Makes the calls. Each one gets `...once`, so that the service carries it out only once. A dialog also loads here what it
   * needs before it closes: after that, its button could be used again.
   */
  send: (input: Input, once: Once) => Promise<Answer>;
  /** The words for the messages, as in ['your payment of $16.99', 'was scheduled']. */
  says: (input: Input) => readonly [what: string, happens: `${'was' | 'were'} ${string}`];
  /** The reason for a refusal, if the service's own message isn't to be shown. */
  reason?: (refusal: HttpFailure, input: Input) => string;
  /**
   * Shows a refusal where it belongs, for example at a field. Returns false if the usual message should appear. It
   * isn't called if the member has left the page.
   */
  refused?: (refusal: HttpFailure) => boolean;
}

/** What `send` returns, or true if it returns nothing. */
export type Done<Answer> = undefined extends Answer ? true : Answer;

const never = new Promise<never>(() => undefined);
const capital = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);

class Change<Input, Answer> {
  private readonly _busy = signal(false);
  private readonly _problem = signal('');
  private _is_shown = false;
  /** What was done last. Its form can still be open while the next page loads. */
  private _done?: { input: Input };

  private readonly _is_here = stillHere();
  private readonly _under_way = inject(ChangesUnderWay, { optional: true });
  private readonly _current = inject(CurrentPage);
  private readonly _toast = inject(Toast);
  private readonly _app = inject(ApplicationRef);

  constructor(private readonly _options: ChangeOptions<Input, Answer>) {}

  readonly busy = this._busy.asReadonly();

  /** Why the change wasn't made. If no template reads this, the message appears in a toast. */
  readonly problem = (): string => {
    this._is_shown = true;
    return this._problem();
  };

  /** Removes the message, for example when the member goes on typing. */
  clear(): void {
    this._problem.set('');
  }

  /**
   * Resolves with the answer, or with null if the change wasn't made, or nobody knows. Then the member has been told, and
   * after a lost answer, the page has loaded its data again. It never resolves if the member has left the page. A second
   * tap does nothing, neither while the first is under way nor while the page that follows is loading.
   */
  async run(input: Input): Promise<Done<Answer> | null> {
    const is_repeated = this._done && isSame(this._done.input, input) && this._current.isGoingOn();
    if (this._busy() || is_repeated) return never;
    this._busy.set(true);
    this.clear();
    const sending = this._Attempt(input).finally(() => {
      this._busy.set(false);
      this._under_way?.delete(sending);
    });
    this._under_way?.add(sending);
    const { answer, is_here } = await sending;
    this._done = answer === null ? undefined : { input };
    return is_here ? answer : never;
  }

  private async _Attempt(input: Input): Promise<{ answer: Done<Answer> | null; is_here: boolean }> {
    let answer: Answer;
    try {
      answer = await attempt((once) => this._options.send(input, once));
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) {
        if (!(await this._is_here())) this._TellElsewhere(this._Unsure(input));
        throw failure;
      }
      return { answer: null, is_here: await this._Fail(input, failure) };
    }
    const is_here = await this._is_here();
    if (is_here) forgetUse();
    else this._TellElsewhere(`${capital(this._options.says(input).join(' '))}.`);
    return { answer: (answer ?? true) as Done<Answer>, is_here };
  }

  private async _Fail(input: Input, failure: HttpFailure): Promise<boolean> {
    // The member is being sent to the sign-in, or has been told that they lack permission.
    if (failure.type === 'session') return true;
    // Members who are asked for their password and don't type it have changed their mind.
    if (failure.message === 'password needed') return true;
    const is_here = await this._is_here();
    const [what, happens] = this._options.says(input);
    if (isTemporary(failure)) {
      if (!is_here) this._TellElsewhere(this._Unsure(input));
      else {
        const is_new = await this._current.Renew();
        const in_form = this._Unsure(input, is_new ? undefined : failure.message);
        // A form still shows what was typed, but the page around it is up to date.
        await this._Tell(in_form, is_new ? this._Unsure(input, 'This is what we have now.') : in_form);
      }
    } else {
      this._busy.set(false); // until then, the form's fields are readonly, and show no message
      const reason = this._options.reason?.(failure, input) ?? failure.message;
      const whole = `${capital(what)} ${happens.replace(' ', ' not ')}. ${reason}`;
      if (!is_here) this._TellElsewhere(whole);
      else if (!this._options.refused?.(failure)) await this._Tell(reason, this._options.reason ? reason : whole);
    }
    return is_here;
  }

  private _Unsure(input: Input, more = 'Please check before you try again.'): string {
    return `We couldn't tell whether ${this._options.says(input).join(' ')}. ${more}`;
  }

  /** Shows the message in the form if a template reads it, otherwise in a toast. */
  private async _Tell(in_form: string, in_toast = in_form): Promise<void> {
    this._is_shown = false;
    this._busy.set(false); // some forms are hidden until then
    this._problem.set(in_form);
    await new Promise<void>((read) => void afterNextRender({ read }, { injector: this._app.injector }));
    if (this._is_shown) return;
    this.clear();
    void this._toast.Show(in_toast);
  }

  /** The member has left the page. The one that they are on now may show what has changed. */
  private _TellElsewhere(text: string): void {
    void this._toast.Show(text);
    renewQuietly(this._current);
  }
}

/**
 * Every change that a member makes is sent by one of these. The service carries it out once, and the member is told the
 * result on whichever page they are by then.
 */
export const change = <Input, Answer>(options: ChangeOptions<Input, Answer>): Change<Input, Answer> =>
  new Change(options);
