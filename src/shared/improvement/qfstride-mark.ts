import {
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  type OnInit,
  output,
  viewChild,
} from '@angular/core';
import { pageParts } from '../forms/page-parts';
import { returnFocus } from '../page/return-focus';

/** How long an answer can be undone, in milliseconds. */
const undo_time = 5_000;

/**
 * Replaces an alert that is done. It shows the result for a short time, or until it is closed if there is a link in it.
 */
@Component({
  selector: 'qfstride-mark',
  imports: [pageParts],
  template: `
    <span role="status" [cleanHTML]="undo_text()"></span>
    @if (allow_undo()) {
      <button #undo class="qf-link" type="button" [busy]="busy()" (click)="Undo()">Undo</button>
    }
    @if (stays()) {
      <button class="qf-link" type="button" (click)="onFinish.emit()">Close</button>
    } @else {
      <i aria-hidden="true"></i>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 16px;
      min-height: 56px;
      padding-bottom: 6px;
    }
    /* A line that shows how much time is left. */
    i {
      position: absolute;
      inset: auto 0 0;
      height: 3px;
      border-radius: 2px;
      background: var(--qf-wax);
      transform-origin: left;
      animation: left-over 5s linear forwards;
    }
    @keyframes left-over {
      to {
        transform: scaleX(0);
      }
    }
    @media (prefers-reduced-motion: reduce) {
      i {
        display: none;
      }
    }
  `,
})
export class FitnessEventMarkAnimation implements OnInit {
  readonly undo_text = input.required<string>({ alias: 'undo-text' });
  readonly allow_undo = input(true, { alias: 'allow-undo' });
  readonly busy = input(false);
  readonly onUndo = output();
  readonly onFinish = output();

  protected readonly stays = computed(() => this.undo_text().includes('<a '));
  private readonly _undo = viewChild<ElementRef<HTMLElement>>('undo');
  private _timer?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this._timer));
  }

  ngOnInit(): void {
    if (!this.stays()) this._timer = setTimeout(() => this.onFinish.emit(), undo_time);
    // The tapped button is gone, so "Undo" gets the focus.
    setTimeout(() => returnFocus(this._undo()?.nativeElement, { preventScroll: true }));
  }

  protected Undo(): void {
    clearTimeout(this._timer);
    this.onUndo.emit();
  }
}
