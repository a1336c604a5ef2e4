/*
 * Shows the form for one part about emergencies, with linked amounts from the member's record
 * between the questions and the button. The part and the record together determine the editor. The
 * answer form does the saving, and its event is passed on to the parent.
 */
import { Component, computed, input, output } from '@angular/core';
import type { QuillmarkRecord } from '../../../contract/quillmark.ts';
import { pageParts } from '../../shared/forms/page-parts';
import { AnswerForm } from './answer-form';
import { emergencyEditor, type EmergencyPart } from './emergency';

/** The questions of one part, with the amounts that its rating is based on. */
@Component({
  selector: 'emergency-part',
  imports: [AnswerForm, pageParts],
  template: `
    <answer-form [editor]="editor()" [submit_txt]="submit_txt()" (saved)="saved.emit()">
      @if (part().rows.length) {
        <dl class="qf-card">
          @for (row of part().rows; track row.label) {
            <div>
              <dt>{{ row.label }}</dt>
              <dd>
                <a
                  class="qf-link qf-money"
                  [routerLink]="row.address"
                  [attr.aria-label]="row.label + ' ' + row.amount(record())"
                  >{{ row.amount(record()) }}</a
                >
              </dd>
            </div>
          }
        </dl>
      }
    </answer-form>
  `,
  styles: `
    dl {
      margin: 0;
      padding-block: 4px;
    }
    div {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 16px;
      min-height: 56px;
      padding: 8px 0;

      & + div {
        border-top: 1px solid var(--qf-line);
      }
    }
    dd {
      margin: 0;
    }
  `,
})
export class EmergencyPartForm {
  /**
   * The labels of its rows must be unique, because the template tracks rows by them. A part
   * without rows shows no list.
   */
  readonly part = input.required<EmergencyPart>();
  readonly record = input.required<QuillmarkRecord>();
  readonly submit_txt = input('Save');
  readonly saved = output();

  /**
   * A new part or a reloaded record leads to a new editor, so the questions and amounts stay in
   * step with the inputs.
   */
  protected readonly editor = computed(() => emergencyEditor(this.part(), this.record()));
}
