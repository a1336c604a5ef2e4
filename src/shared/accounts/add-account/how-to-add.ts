import { Component, computed, input, model, output } from '@angular/core';
import { Radio } from '../../forms/toggles/radio';

/** The first question about a new account: whether to link its bank (1) or to enter it manually (2). */
@Component({
  selector: 'how-to-add',
  imports: [Radio],
  template: `
    <h2 id="how-to-add">How would you like to add your {{ thing() }}?</h2>
    <div class="choices" role="radiogroup" aria-labelledby="how-to-add">
      @for (way of ways(); track way.value) {
        <ng-radio name="add-account" [value]="way.value" [selected]="choice()" (selectedChange)="choice.set(way.value)">
          <span>
            <b>{{ way.name }}</b>
            <br />
            <span class="qf-muted">{{ way.text }}</span>
          </span>
        </ng-radio>
      }
    </div>
    <div class="qf-dialog-actions">
      <button class="qf-button" type="button" (click)="submitted.emit()">Continue</button>
    </div>
  `,
  styles: `
    .choices {
      display: grid;
      gap: 12px;
      margin-top: 16px;
    }
  `,
})
export class HowToAdd {
  readonly thing = input('account');
  /** What each way means for the member. */
  readonly automatically = input.required<string>();
  readonly manually = input.required<string>();
  /** Offers only to link the bank. */
  readonly no_manual = input(false);
  readonly choice = model.required<1 | 2>();
  readonly submitted = output();

  protected readonly ways = computed(() => [
    { value: 1 as const, name: 'Automatically', text: this.automatically() },
    ...(this.no_manual() ? [] : [{ value: 2 as const, name: 'Manually', text: this.manually() }]),
  ]);
}
