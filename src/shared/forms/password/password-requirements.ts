/*
 * Checks a new password whenever it changes and tells both the member and the parent component the
 * result. The synchronous check drives the list of requirements and goes out through `validated`.
 * The strength is estimated asynchronously and shown only while the check passes, so two effects
 * follow the same `password` but answer at different times. An estimate goes out through
 * `strengthChange` only if the password is still the one it was made for.
 */
import { Component, computed, effect, input, output, signal } from '@angular/core';
import done from '@phosphor-icons/core/fill/check-circle-fill.svg';
import weak from '@phosphor-icons/core/fill/warning-circle-fill.svg';
import open from '@phosphor-icons/core/regular/circle.svg';
import { Icon } from '../../display/icon';
import { type PasswordStrength, passwordStrength } from '../../outside/password-strength';
import { afterPress } from '../../util/when-quiet';
import { type PasswordCheck, PasswordRequirementCheck } from './password-requirement-check';

/** Shows below a new password what it still needs, and then how strong it is. */
@Component({
  selector: 'password-requirements',
  imports: [Icon],
  template: `
    @if (!check().valid) {
      <ul class="qf-support" aria-label="Your password needs">
        @for (requirement of check().requirements; track requirement.text) {
          <li [class.qf-good]="requirement.met">
            <qf-icon [src]="requirement.met ? done : open" />{{ requirement.text }}
            @if (requirement.met) {
              <span class="cdk-visually-hidden">(done)</span>
            }
          </li>
        }
      </ul>
    }
    <div role="status">
      @if (check().valid && strength(); as estimate) {
        <div
          class="qf-message"
          [class.color-light-green-3]="estimate.label === 'Strong'"
          [class.black-error]="estimate.label !== 'Strong'"
        >
          <qf-icon [src]="estimate.label === 'Strong' ? done : weak" />
          <span>
            <b>{{ estimate.label }}</b>
            @for (hint of estimate.hints; track hint) {
              <br />{{ hint }}
            }
          </span>
        </div>
      } @else if (check().valid) {
        <!-- Keeps a line for the answer, so that nothing below moves when it comes. -->
        <div class="qf-message">&nbsp;</div>
      }
    </div>
  `,
  styles: `
    ul {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(100%, 9rem), 1fr));
      gap: 4px 12px;
      margin: 10px 0 0;
      padding: 0;
      list-style: none;
      color: var(--qf-muted);
    }
    li {
      display: flex;
      gap: 6px;
    }
    qf-icon {
      width: 20px;
      height: 20px;
    }
    .black-error {
      color: var(--qf-text);
    }
  `,
})
export class PasswordRequirements {
  readonly password = input.required<string>();
  readonly validated = output<PasswordCheck>();
  readonly strengthChange = output<PasswordStrength>();

  protected readonly done = done;
  protected readonly weak = weak;
  protected readonly open = open;
  protected readonly check = computed(() => PasswordRequirementCheck(this.password()));
  /**
   * Undefined until the first estimate arrives, and again once the password is emptied. Between
   * two passwords that aren't empty, the old estimate stays until the new one replaces it.
   */
  protected readonly strength = signal<PasswordStrength | undefined>(undefined);

  constructor() {
    // Runs once at the start too, so the parent hears about the initial password before anything
    // is typed.
    effect(() => this.validated.emit(this.check()));
    effect((onCleanup) => {
      const password = this.password();
      let latest = true;
      // Angular calls this before the effect runs again and when the component is destroyed.
      // Either way, an estimate still on its way becomes outdated.
      onCleanup(() => (latest = false));
      // Clears the display only. The parent gets no `strengthChange` for an empty password.
      if (!password) return this.strength.set(undefined);
      void passwordStrength(password).then(async (estimate) => {
        await afterPress(); // hints take more than the one line that is kept for the answer
        // Checked after both waits, because the password can change during either. If "abc"
        // becomes "abcd" meanwhile, the answer for "abc" ends here.
        if (!latest) return;
        this.strength.set(estimate);
        this.strengthChange.emit(estimate);
      });
    });
  }
}
