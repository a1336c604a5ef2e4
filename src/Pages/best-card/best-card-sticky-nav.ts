import {
  afterNextRender,
  Component,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { BestOfSection } from '../../../contract/best-of.ts';
import { ScrollerService } from '../../shared/directives/scroller-service';

export type JumpLink = Pick<BestOfSection, 'LINK_URL' | 'LINK_NAME'>;

/** The height that this bar covers: sections are scrolled to just below it. */
const height = 60;

/** Links to the page's sections. The bar stays in view and marks the section that is being read. */
@Component({
  selector: 'best-card-sticky-nav',
  template: `
    <nav #bar class="qf-chips" aria-label="Jump to">
      @for (link of jumpLinks(); track link.LINK_URL) {
        <a
          class="qf-chip"
          [attr.aria-current]="$index === active() ? 'location' : null"
          [class.on]="$index === active()"
          [href]="pageUri() + '#' + link.LINK_URL"
          (click)="goToCat($index, link.LINK_URL, $event)"
          >{{ link.LINK_NAME }}</a
        >
      }
    </nav>
  `,
  styles: `
    :host {
      position: sticky;
      top: env(safe-area-inset-top);
      z-index: var(--qf-z-sticky);
      display: block;
      margin: 0 -16px;
      background: var(--qf-page);
    }
    a {
      text-decoration: none;
    }
  `,
})
export class ngBestCardStickyNav {
  readonly pageUri = input.required<string>();
  readonly jumpLinks = input.required<readonly JumpLink[]>();
  /** All sections must be complete now, because the page scrolls to one of them. */
  readonly jump = output();

  protected readonly active = signal(0);
  private readonly _bar = viewChild.required<ElementRef<HTMLElement>>('bar');
  private readonly _scroller = inject(ScrollerService);
  private readonly _injector = inject(Injector);
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** True while a tap on a link scrolls the page: the sections it passes must not be marked as being read. */
  private _moves = false;

  constructor() {
    this._scroller.onScroll.pipe(takeUntilDestroyed()).subscribe(() => {
      if (!this._moves) this._Mark(this._Passed());
    });
  }

  protected async goToCat(index: number, link: string, event?: Event): Promise<void> {
    event?.preventDefault();
    this.jump.emit();
    await new Promise<void>((resolve) => afterNextRender(() => resolve(), { injector: this._injector }));
    const target = document.getElementById(link);
    if (!target) return;
    this._moves = true;
    this._Mark(index);
    await this._scroller.scrollTo({ target, offset: this._Reach() });
    target.focus({ preventScroll: true });
    this._moves = false;
  }

  /** How far down the bar reaches while it is in view: on a phone, it is below the clock. */
  private _Reach(): number {
    return height + Number.parseFloat(getComputedStyle(this._host).top);
  }

  private _Passed(): number {
    const reach = this._Reach() + height;
    const tops = this.jumpLinks().map(({ LINK_URL }) => document.getElementById(LINK_URL)?.getBoundingClientRect().top);
    return Math.max(
      0,
      tops.findLastIndex((top) => top !== undefined && top <= reach),
    );
  }

  private _Mark(index: number): void {
    if (index === this.active()) return;
    this.active.set(index);
    const bar = this._bar().nativeElement;
    const chip = bar.children[index];
    if (chip instanceof HTMLElement) bar.scrollTo({ left: chip.offsetLeft - 16 });
  }
}
