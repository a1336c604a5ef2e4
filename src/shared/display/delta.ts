import { Component, computed, input } from '@angular/core';
import down from '@phosphor-icons/core/bold/arrow-down-bold.svg';
import up from '@phosphor-icons/core/bold/arrow-up-bold.svg';
import { formatTotal } from '../util/money';
import { Icon } from './icon';

/**
 * The difference to an earlier time. The arrow follows the direction, the colour what it means.
 *
 *     <qf-delta [change]="-21400" better="down" since="vs. last month" />
 *     <qf-delta [change]="12" text="12 Points" />
 */
@Component({
  selector: 'qf-delta',
  imports: [Icon],
  template: `
    <span class="qf-delta" [class]="look()">
      @if (direction()) {
        <qf-icon [src]="direction() > 0 ? up : down" />
        <span class="spoken">{{ direction() > 0 ? 'Up' : 'Down' }}</span>
      }
      {{ text() || amount() }}
    </span>
    @if (since()) {
      <span class="qf-muted qf-support">{{ since() }}</span>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      flex-wrap: wrap;
      align-items: baseline;
      column-gap: 4px;
    }
    qf-icon {
      align-self: center;
      width: 14px;
      height: 14px;
    }
    .spoken {
      position: absolute;
      width: 1px;
      overflow: hidden;
      clip-path: inset(50%);
    }
  `,
})
export class Delta {
  /** In cents, unless there is a text: then only the sign counts. */
  readonly change = input.required<number>();
  /** Which way is good news: up for income and savings, down for spending and debt. */
  readonly better = input<'up' | 'down'>('up');
  readonly text = input('');
  readonly since = input('');

  protected readonly up = up;
  protected readonly down = down;
  protected readonly amount = computed(() => formatTotal(Math.abs(this.change())));
  /** Less than the figure shows is no change. */
  protected readonly direction = computed(() =>
    Math.sign(this.text() ? this.change() : Math.round(this.change() / 100)),
  );
  protected readonly look = computed(() => {
    if (!this.direction()) return 'qf-muted';
    return this.direction() > 0 === (this.better() === 'up') ? 'qf-good' : 'qf-bad';
  });
}
