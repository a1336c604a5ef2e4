import { Component, signal } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import { NumberInput } from '../../../../shared/forms/number/number-input';
import { Slider } from '../../../../shared/forms/number/slider';
import { QpField } from '../../../../shared/forms/qp/qp-field';
import { TextField } from '../../../../shared/forms/text-field';
import type { GalleryEntry } from '../../gallery-entry';

const long = 'The savings account that we opened together for the new roof and everything below it';

@Component({
  imports: [FormField, QpField, TextField],
  template: `
    <qf-text-field label="Name" placeholder="As on your card" [formField]="typed.name" />
    <qf-text-field label="Note" [rows]="3" [formField]="typed.note" />
    <qf-text-field label="Email" problem="This email is in use already" [formField]="typed.name" />
    <qp-field label="Institution" value="First Bank" tooltip="Where the account is held" />
    <qp-field label="Number" invalid invalid_msg="Enter the last four digits" />
    <qp-field label="Owner" disabled value="Maya Torres" />
  `,
  styles: `
    :host {
      display: grid;
      gap: 20px;
    }
  `,
})
class Texts {
  protected readonly typed = form(signal({ name: '', note: long }), ({ name }) =>
    required(name, { message: 'Enter your name' }),
  );
}

@Component({
  imports: [NumberInput, Slider],
  template: `
    <label class="qf-label" for="plain">Payments left</label>
    <div class="qf-field">
      <input id="plain" [nr-value]="left()" [nr-max]="360" [nr-options]="whole" (nrInput)="left.set($event)" />
    </div>
    <label class="qf-label" for="amount">Amount</label>
    <div class="qf-field">
      <input
        id="amount"
        nr-style="dollarPos"
        [nr-value]="amount()"
        [nr-min]="10"
        [nr-max]="10_000"
        [nr-options]="cents"
        (nrInput)="amount.set($event)"
      />
    </div>
    <label class="qf-label" for="rate">Rate</label>
    <div class="qf-field">
      <input id="rate" nr-style="percent" [nr-value]="rate()" [nr-max]="100" (nrInput)="rate.set($event)" />
    </div>
    <p role="status">{{ left() }} | {{ amount() }} | {{ rate() }}</p>
    <ui-slider aria-label="Months" [value]="[12, 36]" [range]="[6, 60]" (input)="months.set($event)" />
    <p>{{ months().join(' to ') }} months</p>
  `,
  styles: `
    .qf-field {
      margin-bottom: 20px;
    }
  `,
})
class Numbers {
  protected readonly whole = { decimalPlaces: 0 };
  protected readonly cents = { padDecimals: true };
  protected readonly left = signal<number | null>(null);
  protected readonly amount = signal<number | null>(1240.5);
  protected readonly rate = signal<number | null>(5.25);
  protected readonly months = signal<readonly number[]>([12, 36]);
}

export const fields: GalleryEntry[] = [
  { name: 'Texts', component: Texts },
  { name: 'Numbers', component: Numbers },
];
