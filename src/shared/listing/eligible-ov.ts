import { Component, type OnInit, signal } from '@angular/core';
import type { Eligibility } from '../../../contract/institutions.ts';
import { API } from '../api/api';
import { change } from '../change/change';
import { ajaxUrl } from '../core/addresses';
import { orNothing } from '../data/or-nothing';
import { Busy } from '../directives/busy';
import { DropDown } from '../forms/dropdown/dropdown';
import { FieldMessage } from '../forms/field-message';
import { formValue } from '../forms/form-value';
import { Checkbox } from '../forms/toggles/checkbox';
import { OverlayContent } from '../overlay/overlay-content';
import { changedFields } from '../util/diff';
import { states } from '../util/states';

const names = Object.entries(states);
const open = { needs_session: false, events: false } as const;

/**
 * Asks the questions that decide which credit unions a member can join. The answers apply to all profiles and lists.
 * Returns true after saving them.
 */
@Component({
  selector: 'eligible-ov',
  imports: [Busy, Checkbox, DropDown, FieldMessage],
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
      @if (answers.problem(); as text) {
        <p class="qf-message bad" role="alert">{{ text }}</p>
      }
      <div class="qf-dialog-actions">
        <button class="qf-button grey-dark" type="button" (click)="closeDialog?.()">Cancel</button>
        <button class="qf-button" type="submit" [busy]="answers.busy()">Save</button>
      </div>
    </form>
  `,
  styles: `
    form {
      display: grid;
      gap: var(--qf-4);
    }
    .qf-muted {
      margin: -8px 0 0;
    }
    .qf-message {
      margin: 0;
    }
    .qf-dialog-actions {
      margin-top: 0;
    }
  `,
})
export class EligibleOv extends OverlayContent<object, true> implements OnInit {
  protected readonly codes = names.map(([code]) => code);
  protected readonly names = names.map(([, name]) => name);
  private readonly _known = signal<Partial<Eligibility>>({});
  protected readonly state = formValue(() => this._known().state ?? '');
  protected readonly military = formValue(() => this._known().military ?? false);
  protected readonly teacher = formValue(() => this._known().teacher ?? false);
  protected readonly missing = signal(false);
  protected readonly answers = change({
    send: (facts: Partial<Eligibility>, once) =>
      API.fetch({ ...open, url: ajaxUrl(), data: { action: 'Profile.SaveEligibility', ...facts }, ...once }),
    says: () => ['your answers', 'were saved'],
  });

  async ngOnInit(): Promise<void> {
    const data = { action: 'Profile.GetEligibility' } as const;
    const known = await orNothing(API.fetch({ ...open, url: ajaxUrl(), data, retry: 1 }));
    if (known && !known.error) this._known.set(known);
  }

  protected async _Save(): Promise<void> {
    if (!this.state()) return this.missing.set(true);
    const facts = { state: this.state(), military: this.military(), teacher: this.teacher() };
    if (await this.answers.run(changedFields(this._known(), facts))) this.closeDialog?.(true);
  }
}
