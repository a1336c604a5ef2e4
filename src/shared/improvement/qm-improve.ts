import { booleanAttribute, Component, ElementRef, effect, inject, input, linkedSignal, output } from '@angular/core';
import type { ImprovementAlertRecord } from '../../../contract/programme.ts';
import type { TradelineRecord } from '../../../contract/report.ts';
import { ScrollerService } from '../directives/scroller-service';
import { pageParts } from '../forms/page-parts';
import type { AlertView } from './brain-alert';
import { ImprovementAlert } from './improvement-alert';

/** "How to Improve": the first suggestion for a better score, and a link to all of them. */
@Component({
  selector: 'qm-improve',
  imports: [ImprovementAlert, pageParts],
  template: `
    @if (alerts()[0]; as alert) {
      <section class="qf-card" aria-labelledby="how-to-improve">
        <div class="qf-card-head">
          <div>
            <h2 id="how-to-improve">{{ heading() }}</h2>
            @if (show_disc_link()) {
              <button class="qf-link" type="button" (click)="onDiscClick.emit()">Credit & Ad Disclosure</button>
            }
          </div>
          @if (alerts().length > 1) {
            <a class="qf-link" routerLink="/tasks">All tasks</a>
          }
        </div>
        <improvement-alert
          [view]="view()"
          [data]="alert"
          [report-cc-data]="report_cc_data()"
          [page-source]="page_source()"
          [expand]="scroll_to() && alert === data()[0]"
          (onDone)="Next()"
        />
      </section>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    :host:empty {
      display: none;
    }
    button {
      min-height: 28px;
      font-size: 0.8125rem;
    }
  `,
})
export class QMImprove {
  /** The most urgent alert comes first. */
  readonly data = input.required<ImprovementAlertRecord[]>();
  readonly report_cc_data = input<TradelineRecord[]>([], { alias: 'report-cc-data' });
  readonly view = input<AlertView>('score');
  /** The name of the page, if it reports which alerts were seen. */
  readonly page_source = input('', { alias: 'page-source' });
  readonly heading = input('How to Improve');
  /** The page has a box with disclosures, so show a link to it. */
  readonly show_disc_link = input(false, { alias: 'show-disc-link', transform: booleanAttribute });
  readonly onDiscClick = output();
  /** The page's address asks to scroll to this section. */
  readonly scroll_to = input(false, { alias: 'scroll-to' });

  protected readonly alerts = linkedSignal(() => this.data());

  constructor() {
    const scroller = inject(ScrollerService);
    const target = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect(() => {
      // Waits until the page has restored its own scroll position.
      if (this.scroll_to()) setTimeout(() => void scroller.scrollTo({ target, offset: 64 }));
    });
  }

  protected Next(): void {
    this.alerts.update(([, ...more]) => more);
  }
}
