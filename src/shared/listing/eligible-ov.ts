/*
 * Loads the member's saved answers, lets them be edited in a dialog form and sends back what
 * changed. The loaded answers are kept in one signal that serves twice: the form takes its
 * starting values from it, and saving compares the new answers with it. The dialog closes with
 * true only after a successful save, and FilterSheet relies on that result before it remembers
 * that the questions were answered.
 */
import { Component, type OnInit, signal } from '@angular/core';
import type { Eligibility } from '../../../contract/institutions.ts';
import { API } from '../api/api';
import { draft } from '../change/draft';
import { ajaxUrl } from '../core/addresses';
import { orNothing } from '../data/or-nothing';
import { pageParts } from '../forms/page-parts';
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
  imports: [pageParts],
  template: `
    <form class="qf-dialog" [formRoot]="answers.fields" (submit)="_Save()">
      <h2>Credit unions you can join</h2>
      <p class="qf-muted">Most accept people from certain states. Some accept certain professions.</p>
      <ng-dropdown
        label="Where you live, work or study"
        placeholder="Choose a state"
        usemap
        [items]="names"
        [itemsMap]="codes"
        [formField]="answers.fields.state"
      />
      <div>
        <ng-checkbox
          label="I or a relative serve or have served in the military"
          [formField]="answers.fields.military"
        />
        <ng-checkbox label="I work in education" [formField]="answers.fields.teacher" />
      </div>
      @if (answers.problem(); as text) {
        <field-message role="alert" [text]="text" />
      }
      <div class="qf-dialog-actions">
        <button class="qf-button grey-dark" type="button" (click)="closeDialog?.()">Cancel</button>
        <button class="qf-button" type="submit" [busy]="answers.busy()">Save</button>
      </div>
    </form>
  `,
  styles: `
    .qf-muted {
      margin: -8px 0 0;
    }
    .qf-message {
      margin: 0;
    }
  `,
})
export class EligibleOv extends OverlayContent<object, true> implements OnInit {
  /**
   * Both arrays come from the same entries, so a code and its name share an index. Sorting or
   * filtering only one of them would pair states with the wrong codes.
   */
  protected readonly codes = names.map(([code]) => code);
  protected readonly names = names.map(([, name]) => name);
  /**
   * Stays empty until the saved answers arrive, and also if loading them fails. The form then
   * starts with no state and both boxes unticked.
   */
  private readonly _known = signal<Partial<Eligibility>>({});
  protected readonly answers = draft({
    start: () => {
      const { state = '', military = false, teacher = false } = this._known();
      return { state, military, teacher };
    },
    check: ({ state }) => ({ state: state ? '' : 'Please choose a state.' }),
    send: (answers, once): Promise<object> => {
      // The comparison uses the loaded answers, not the form's defaults, so a field that was never
      // saved is compared with undefined instead of false or an empty text.
      const data = { action: 'Profile.SaveEligibility', ...changedFields(this._known(), answers) } as const;
      return API.fetch({ ...open, url: ajaxUrl(), data, ...once });
    },
    says: () => ['your answers', 'were saved'],
  });

  async ngOnInit(): Promise<void> {
    const data = { action: 'Profile.GetEligibility' } as const;
    const known = await orNothing(API.fetch({ ...open, url: ajaxUrl(), data, retry: 1 }));
    // A reply that reports an error is an object too, so checking for a missing reply alone would
    // store it as the member's answers.
    if (known && !known.error) this._known.set(known);
  }

  /**
   * When sending doesn't succeed, the dialog stays open and the member can try again or cancel.
   */
  protected async _Save(): Promise<void> {
    if (await this.answers.send()) this.closeDialog?.(true);
  }
}
