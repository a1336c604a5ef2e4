/*
 * Asks for a state and two facts about the visitor, sends them off, and closes the dialog with the
 * answer. The form's values live in signals that the template reads and writes. If the request
 * fails, the dialog stays open with the message and the entries intact, so the visitor can try
 * again.
 */
import { Component, signal } from '@angular/core';
import { DropDown } from '../../shared/forms/dropdown/dropdown';
import { FieldMessage } from '../../shared/forms/field-message';
import { Checkbox } from '../../shared/forms/toggles/checkbox';
import { OverlayContent } from '../../shared/overlay/overlay-content';
import { states } from '../../shared/util/states';
import { CheckEligibility } from './profile-calls';

/** What decides whether somebody may join a credit union. Results in whether they may join this one. */
@Component({
  selector: 'user-eligibility-popup',
  imports: [Checkbox, DropDown, FieldMessage],
  template: `
    <div class="qf-dialog">
      <h2>Can you join {{ data().name }}?</h2>
      <p class="qf-muted">Credit unions take people by where they live, work or study, and by what they do.</p>
      <div>
        <span class="qf-label" id="eligibility-state">State</span>
        <ng-dropdown
          labelledby="eligibility-state"
          placeholder="Choose your state"
          usemap
          [items]="names"
          [itemsMap]="codes"
          [value]="state()"
          [invalid]="problem() !== ''"
          (valueChange)="state.set($event)"
        />
      </div>
      <ng-checkbox
        label="I serve or served in the military, or somebody in my family does"
        [checked]="military()"
        (checkedChange)="military.set($event)"
      />
      <ng-checkbox label="I teach" [checked]="teacher()" (checkedChange)="teacher.set($event)" />
      <div role="alert">
        @if (problem(); as text) {
          <field-message [text]="text" />
        }
      </div>
      <div class="qf-dialog-actions">
        <button class="grey-dark" type="button" (click)="closePopup()">Cancel</button>
        <button
          class="blue"
          type="button"
          [class.loadactive]="checking()"
          [attr.aria-busy]="checking()"
          (click)="Check()"
        >
          Check
        </button>
      </div>
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 20px;
    }
    ng-checkbox {
      display: block;
      margin-top: 12px;
    }
  `,
})
export class ngUserEligibilityPopup extends OverlayContent<{ id: string; name: string }, boolean> {
  /**
   * Keys and values of the same object come in the same order, so each code stands at the same
   * index as its name. The dropdown gets both lists and relies on that.
   */
  protected readonly codes = Object.keys(states);
  protected readonly names = Object.values(states);
  protected readonly state = signal('');
  protected readonly military = signal(false);
  protected readonly teacher = signal(false);
  protected readonly checking = signal(false);
  /**
   * Empty means no problem. Any other text appears in the alert and also marks the dropdown as
   * invalid, whatever the cause of the failure.
   */
  protected readonly problem = signal('');

  protected closePopup(): void {
    // Closes without a value, unlike Check, which passes on true or false.
    this.closeDialog?.();
  }

  protected async Check(): Promise<void> {
    // The button isn't disabled during a request, so this keeps a second click from sending
    // another one.
    if (this.checking()) return;
    this.checking.set(true);
    // Removes the message of an earlier attempt, so that it isn't shown next to the new request.
    this.problem.set('');
    // The values are taken before the wait. Changes made in the form while the request runs don't
    // affect it.
    const facts = { state: this.state(), military: this.military(), teacher: this.teacher() };
    try {
      this.closeDialog?.(await CheckEligibility({ id: this.data().id, ...facts }));
    } catch (failure) {
      this.problem.set((failure as Error).message);
    } finally {
      // Runs after success and failure alike. Without it, a failed request would leave checking
      // set, and the guard at the top would ignore further clicks.
      this.checking.set(false);
    }
  }
}
