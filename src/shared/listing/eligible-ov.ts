import { Component, linkedSignal, signal } from '@angular/core';
import type { Eligibility } from '../../../contract/institutions.ts';
import { DropDown } from '../forms/dropdown/dropdown';
import { FieldMessage } from '../forms/field-message';
import { Checkbox } from '../forms/toggles/checkbox';
import { OverlayContent } from '../overlay/overlay-content';
import { states } from '../util/states';

const names = Object.entries(states);

/** Asks the questions that decide which credit unions a member can join. */
@Component({
  selector: 'eligible-ov',
  imports: [Checkbox, DropDown, FieldMessage],
  template: `
    <form class="qf-dialog" novalidate (submit)="$event.preventDefault(); _Save()">
      <h2>Credit unions you can join</h2>
      <p class="qf-muted">Most accept people from certain states. Some accept certain professions.</p>
      <div>
        <span class="qf-label" id="eligible-state">Where you live, work or study</span>
        <ng-dropdown
          placeholder="Choose a state"
          labelledby="eligible-state"
          usemap
          [items]="names"
          [itemsMap]="codes"
          [value]="state()"
          [invalid]="missing()"
          (valueChange)="state.set($event); missing.set(false)"
        />
        @if (missing()) {
          <field-message text="Please choose a state." />
        }
      </div>
      <div>
        <ng-checkbox
          label="I or a relative serve or have served in the military"
          [checked]="military()"
          (checkedChange)="military.set($event)"
        />
        <ng-checkbox label="I work in education" [checked]="teacher()" (checkedChange)="teacher.set($event)" />
      </div>
      <div class="qf-dialog-actions">
        <button class="grey-dark" type="button" (click)="closeDialog?.()">Cancel</button>
        <button class="blue" type="submit">Save</button>
      </div>
    </form>
  `,
  styles: `
    form {
      display: grid;
      gap: var(--qf-4);
    }
    p {
      margin: -8px 0 0;
    }
    .qf-dialog-actions {
      margin-top: 0;
    }
  `,
})
export class EligibleOv extends OverlayContent<Partial<Eligibility>, Eligibility> {
  protected readonly codes = names.map(([code]) => code);
  protected readonly names = names.map(([, name]) => name);
  protected readonly state = linkedSignal(() => this.data().state ?? '');
  protected readonly military = linkedSignal(() => this.data().military ?? false);
  protected readonly teacher = linkedSignal(() => this.data().teacher ?? false);
  protected readonly missing = signal(false);

  protected _Save(): void {
    if (!this.state()) return this.missing.set(true);
    this.closeDialog?.({ state: this.state(), military: this.military(), teacher: this.teacher() });
  }
}
