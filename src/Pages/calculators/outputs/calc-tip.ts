import { Component, input, linkedSignal } from '@angular/core';
import bulb from '@phosphor-icons/core/regular/lightbulb.svg';
import { CleanHTML } from '../../../shared/directives/clean-html';
import { Icon } from '../../../shared/display/icon';

/** Advice on what to do with a result. */
@Component({
  selector: 'calc-tip',
  imports: [CleanHTML, Icon],
  template: `
    <details class="qf-card" [open]="expanded()" (toggle)="Toggle($event)">
      <summary>
        <qf-icon [src]="bulb" />
        <h3 [cleanHTML]="headline()"></h3>
      </summary>
      <p [cleanHTML]="text()"></p>
    </details>
  `,
  styleUrls: ['../../../shared/display/fold.scss', 'calc-tip.scss'],
})
export class ngCalcTip {
  readonly headline = input.required<string>();
  readonly text = input.required<string>();
  readonly starts_open = input(false);

  protected readonly bulb = bulb;
  protected readonly expanded = linkedSignal(() => this.starts_open());

  protected Toggle({ target }: Event): void {
    this.expanded.set((target as HTMLDetailsElement).open);
  }
}
