/*
 * Shows checkboxes, radios, switches and tags on one page, in their plain, checked, small and
 * disabled forms. Most keep their state to themselves. The others read signals of the component
 * and write back through events, and one toggle moves only after a second step on the page.
 */
import { Component, signal } from '@angular/core';
import { InputFieldsModule } from '../../../../shared/forms/input-fields';
import { pageParts } from '../../../../shared/forms/page-parts';
import { QpCheckbox, QpRadio } from '../../../../shared/forms/qp/qp-choice';
import { yesOrNo } from '../../../../shared/forms/toggles/radio-group';
import { Switch } from '../../../../shared/forms/toggles/switch';
import type { GalleryEntry } from '../../gallery-entry';

/**
 * The two radios named "often" form one group, and both read and write the same signal. The radio
 * named "once" stands outside that group, so choosing it leaves the others alone.
 */
@Component({
  imports: [InputFieldsModule, pageParts, QpCheckbox, QpRadio, Switch],
  template: `
    <ng-checkbox label="Remember my choice" checked />
    <ng-checkbox label="I agree to the <a href='/settings'>terms</a>" label-with-links />
    <ng-checkbox label="Not in your plan" disabled />
    <qp-checkbox label="Paperless" labeldetails="Statements come by email" />
    <ng-radio
      label="Every month"
      name="often"
      value="month"
      [selected]="often()"
      (selectedChange)="often.set($event)"
    />
    <ng-radio
      label="Every other week<br>on a Friday"
      name="often"
      value="weeks"
      [selected]="often()"
      (selectedChange)="often.set($event)"
    />
    <radio-group question="Do you rent?" [answers]="yesOrNo" [(value)]="rents" />
    <qp-radio label="One-time" labeldetails="Not again" name="once" value="once" />
    <ng-toggle label="Notifications" checked />
    <ng-toggle label="Small" small />
    <ng-toggle
      label="Moved by the page"
      [clicktoggle]="false"
      [checked]="moved()"
      (checkedChange)="is_open.set(true)"
    />
    @if (is_open()) {
      <button class="qf-button blue-brds" type="button" (click)="moved.set(!moved()); is_open.set(false)">
        Allow it
      </button>
    }
    <ng-toggle label="Off for now" disabled />
    <ng-switch aria-label="Loan or lease" [on-label]="'Loan'" [off-label]="'Lease'" [checked]="true" />
    <div>
      <ng-tag text="Groceries" tagged />
      <ng-tag text="Not set" />
      <ng-tag text="Always on" tagged no-x no-x-tip="This filter belongs to the page" />
    </div>
  `,
  styles: `
    :host {
      display: grid;
      gap: 8px;
    }
  `,
})
class Choices {
  protected readonly yesOrNo = yesOrNo;
  /**
   * Null means that neither answer has been given, which differs from false, the answer no.
   */
  protected readonly rents = signal<boolean | null>(null);
  /**
   * Has to equal the `value` of one of the two radios for one to begin selected; 'month' is the
   * first.
   */
  protected readonly often = signal('month');
  /**
   * The toggle with `clicktoggle` off shows this value. Its `checkedChange` doesn't write here but
   * sets `is_open`, which brings up the button. The button flips this value and hides itself: from
   * false, a click on the toggle leaves it false, and "Allow it" makes it true.
   */
  protected readonly moved = signal(false);
  /**
   * True while the page waits for "Allow it". The button is the only thing that sets it back to
   * false, so clicking the toggle again meanwhile changes nothing.
   */
  protected readonly is_open = signal(false);
}

export const toggles: GalleryEntry[] = [{ name: 'Choices', component: Choices }];
