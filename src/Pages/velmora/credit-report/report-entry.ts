/*
 * Renders one collapsible row whose header is a button and whose body is a template handed in by
 * the parent. A click on the header flips the expanded signal, which creates or removes the
 * details, and the parent is told when the member closes the row. An entry that the address points
 * to starts open and is scrolled to after the first render. The tile shows the logo, or the icon
 * for the kind if there is no logo or it fails to load.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  type TemplateRef,
} from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-down.svg';
import gavel from '@phosphor-icons/core/regular/gavel.svg';
import search from '@phosphor-icons/core/regular/magnifying-glass.svg';
import type { LoanGroup } from '../../../../contract/report.ts';
import { accountIcons } from '../../../shared/accounts/account-icons';
import { ImageError, ngImg } from '../../../shared/directives/images';
import { ScrollerService } from '../../../shared/directives/scroller-service';
import { pageParts } from '../../../shared/forms/page-parts';

/**
 * The Record type makes the compiler demand an icon for each loan group, and its keys are also the
 * values that the kind input accepts.
 */
const icons: Record<LoanGroup | 'record' | 'inquiry', string> = { ...accountIcons, record: gavel, inquiry: search };

/** A row of the report. Its details are only rendered while it is open. */
@Component({
  selector: 'report-entry',
  imports: [ImageError, NgTemplateOutlet, ngImg, pageParts],
  template: `
    <button class="qf-row" type="button" [attr.aria-expanded]="expanded()" (click)="Toggle()">
      <span [class]="'qf-tile icon-loan-' + kind()">
        @if (logo() && !logo_failed()) {
          <img alt="" [ng-img]="logo()" [on-img-error]="null" (image-failed)="logo_failed.set(true)" />
        } @else {
          <qf-icon [src]="icons[kind()]" />
        }
      </span>
      <span class="text">
        <span class="names">
          <span class="qf-name">{{ name() }}</span>
          <span class="qf-support" [class]="due() ? 'qf-bad' : 'qf-muted'">{{ note() }}</span>
        </span>
        @if (amount()) {
          <span class="qf-money">{{ amount() }}</span>
        }
      </span>
      <qf-icon class="caret" [src]="caret" />
    </button>
    @if (expanded()) {
      <div class="details"><ng-container [ngTemplateOutlet]="details()" /></div>
    }
  `,
  styleUrl: 'report-entry.scss',
})
export class ReportEntry {
  readonly kind = input.required<keyof typeof icons>();
  readonly name = input.required<string>();
  readonly details = input.required<TemplateRef<unknown>>();
  readonly note = input('');
  readonly amount = input('');
  readonly logo = input<string>();
  /** There is a payment due. */
  readonly due = input(false);
  /** The address points to this entry, so it starts open and scrolls into view. */
  readonly is_linked = input(false);

  readonly onClosed = output();

  protected readonly icons = icons;
  protected readonly caret = caret;
  /**
   * Toggle can write to this signal, but a change of is_linked sets it again, so a row closed by
   * hand reopens when is_linked goes from false to true.
   */
  protected readonly expanded = linkedSignal(() => this.is_linked());
  protected readonly logo_failed = signal(false);

  constructor() {
    const target = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const scroller = inject(ScrollerService);
    // The element has to be rendered before it can be scrolled to. The callback runs once, so a
    // later change of is_linked doesn't scroll.
    afterNextRender(() => {
      if (this.is_linked()) void scroller.scrollTo({ target, timing: 150, offset: 72 });
    });
  }

  protected Toggle(): void {
    this.expanded.update((open) => !open);
    // Reads the state after the flip, so going from open to closed emits and opening doesn't.
    if (!this.expanded()) this.onClosed.emit();
  }
}
