import { Component, computed, input } from '@angular/core';
import down from '@phosphor-icons/core/bold/arrow-down-bold.svg';
import up from '@phosphor-icons/core/bold/arrow-up-bold.svg';
import { formatTotal } from '../util/money';
import { Icon } from './icon';

/**
 * The change since an earlier time, or "No change". The arrow shows the direction, the color whether that is good or bad.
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
      {{ text() || (direction() ? amount() : 'No change') }}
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
  /** The change in cents. If there is a text, only its sign is used. */
  readonly change = input.required<number>();
  /** The direction that is good news: up for income and savings, down for spending and debt. */
  readonly better = input<'up' | 'down'>('up');
  readonly text = input('');
  readonly since = input('');

  protected readonly up = up;
  protected readonly down = down;
  protected readonly amount = computed(() => formatTotal(Math.abs(this.change())));
  /** The figure has no cents, so a change of less than half a dollar counts as none. */
  protected readonly direction = computed(() =>
    Math.sign(this.text() ? this.change() : Math.round(this.change() / 100)),
  );
  protected readonly look = computed(() => {
    if (!this.direction()) return 'qf-muted';
    return this.direction() > 0 === (this.better() === 'up') ? 'qf-good' : 'qf-bad';
  });
}
