/*
 * Shows pipes and attribute directives at work on small fixed inputs. The samples for formats and
 * pictures are static, while the one for focus and length hangs on a single signal that a button
 * flips. The last sample reacts to its own host element: an observer reports the element, and a
 * signal turns that into text.
 */
import { Component, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { DirectivesModule, IntersectObserver, ScrollerService } from '../../../../shared/directives';
import { ngShave } from '../../../../shared/display/truncate/ng-shave';
import type { GalleryEntry } from '../../gallery-entry';

const picture = (color: string): string =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64"><circle cx="32" cy="32" r="30" fill="${color}"/></svg>`)}`;

/**
 * The inputs include one that is no number, 'soon', which is passed along with 'N/A'. The two
 * dates differ in form: one is a plain day, the other also has a time.
 */
@Component({
  imports: [DirectivesModule],
  template: `
    <p>{{ 1234.5 | moneyformat: '$' : 2 }} · {{ 1234.5 | moneyformat: '$' : 2 : '' : false : true }}</p>
    <p>{{ 'soon' | moneyformat: '$' : 0 : 'N/A' }} · {{ '5551234567' | phoneformat }}</p>
    <p>{{ '2026-12-05' | ngdate }} · {{ '2025-12-05T15:04:00' | ngdate }}</p>
    <p>{{ 'Reviewed in [MMMMM] [YYYY]' | replaceDateVariables }}</p>
    <p [ng-context]="name"></p>
  `,
})
class Formats {
  /**
   * Written with entities, so that ng-context gets encoded text. Decoded once, it reads Smith & Co
   * <b>.
   */
  protected readonly name = 'Smith &amp; Co &lt;b&gt;';
}

/**
 * Two images get a picture that loads and two get one that can't. The failing pair names its
 * substitute in different ways: on-img-error beside a plain src, src-fallback beside defer-src.
 */
@Component({
  imports: [DirectivesModule],
  template: `
    <p class="row">
      <img alt="Loaded late" width="64" height="64" [defer-src]="whole" />
      <img alt="Loaded before it shows" width="64" height="64" [preload-src]="whole" />
      <img alt="In place of a missing one" width="64" height="64" [src]="missing" [on-img-error]="spare" />
      <img alt="The same, loaded late" width="64" height="64" [defer-src]="missing" [src-fallback]="spare" />
    </p>
  `,
  styles: `
    .row {
      display: flex;
      flex-wrap: wrap;
      gap: 16px;
    }
  `,
})
class Pictures {
  protected readonly whole = picture('#2141ac');
  protected readonly spare = picture('#ca6b3d');
  /**
   * The body isn't PNG data, so the browser fails to decode it and fires the error event without
   * any network request.
   */
  protected readonly missing = 'data:image/png,missing';
}

/**
 * One click changes three things at once, because ng-hidden, focus-when and scroll-to read the
 * same signal.
 */
@Component({
  imports: [DirectivesModule, ngShave],
  template: `
    <button class="qf-button grey-brds" type="button" (click)="on.set(!on())">{{ on() ? 'Back' : 'Go' }}</button>
    <p [ng-hidden]="on()">Hidden while it is on.</p>
    <h3 [focus-when]="on()" [scroll-to]="on()" [scrolloffset]="24">Gets the focus and scrolls to the top</h3>
    <p [ng-shave]="text" [break-points]="limits"></p>
    <div zing-slider>
      <i></i>
      <input type="range" value="25" aria-label="Share" />
    </div>
  `,
  styles: `
    h3 {
      outline-offset: 4px;
    }
    i {
      display: block;
      height: 8px;
      border-radius: 4px;
      background: var(--qf-primary);
    }
    input {
      width: 100%;
      margin: 8px 0;
    }
  `,
})
class Moves {
  protected readonly on = signal(false);
  /**
   * The 8 belongs to the sentence in text, which says that it is cut after the eighth word. Change
   * both together.
   */
  protected readonly limits = { 2000: 8 };
  protected readonly text = 'A text of <b>twelve words</b> that is cut after the eighth of them.';
}

@Component({
  template: '<p role="status">{{ seen() ? "It has been seen." : "Not seen yet." }}</p>',
})
class Sight {
  /**
   * Goes from false to true once and isn't set back when the element leaves the view.
   */
  protected readonly seen = signal(false);

  /**
   * The calls to inject and the takeUntilDestroyed without an argument work only in an injection
   * context, such as this constructor. The latter ends the subscription when the component is
   * destroyed.
   */
  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const watcher = new IntersectObserver(inject(ScrollerService), 0.5);
    watcher
      .Observe(nativeElement)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.seen.set(true));
  }
}

export const attributes: GalleryEntry[] = [
  { name: 'Focus, place and length', component: Moves },
  { name: 'Formats', component: Formats },
  { name: 'Pictures', component: Pictures },
  { name: 'Told when it comes into view', component: Sight },
];
