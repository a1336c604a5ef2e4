import { FocusTrapFactory, InteractivityChecker } from '@angular/cdk/a11y';
import { CdkDialogContainer, type DialogConfig } from '@angular/cdk/dialog';
import { CdkPortalOutlet } from '@angular/cdk/portal';
import { Component, type ComponentRef, Injectable } from '@angular/core';
import type { ComponentPortal } from '@angular/cdk/portal';
import close from '@phosphor-icons/core/regular/x.svg';
import { pageParts } from '../forms/page-parts';
import { uniqid } from '../util/uniqid';

export interface ModalConfig extends DialogConfig {
  withclose?: boolean;
  /** Closes the overlay. See `openDialog`. */
  leave?: () => void;
}

/**
 * Decides where the focus goes after the last field of an overlay. The toolkit takes what is inside closed `<details>`
 * for visible, and doesn't know that their `<summary>` can have the focus. The focus would then leave the overlay.
 */
@Injectable()
class OverlayFields extends InteractivityChecker {
  override isVisible(element: HTMLElement): boolean {
    return element.checkVisibility();
  }

  override isFocusable(element: HTMLElement): boolean {
    return super.isFocusable(element) || (element.localName === 'summary' && this.isVisible(element));
  }
}

/** The frame of an overlay, with the close button. It uses the overlay's heading as its label. */
@Component({
  selector: 'modal-container',
  imports: [CdkPortalOutlet, pageParts],
  providers: [FocusTrapFactory, { provide: InteractivityChecker, useClass: OverlayFields }],
  template: `
    <ng-template cdkPortalOutlet />
    @if (_config.withclose) {
      <button class="qf-icon-btn qf-modal-close" type="button" aria-label="Close" (click)="_config.leave?.()">
        <qf-icon [src]="close" />
      </button>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      flex: 1;
      min-width: 0;
      outline: none;
    }
    .qf-modal-close {
      position: absolute;
      top: 14px;
      right: 12px;
      background: var(--qf-raised); /* some overlays begin with a picture, or scroll below it */
    }
    :host(:has(.qf-head)) .qf-modal-close {
      background: var(--qf-page);
    }
    :host-context(.full) .qf-modal-close {
      background: none;
      top: calc(6px + env(safe-area-inset-top)); /* in line with the heading, and below an iPhone's clock */
    }
  `,
  host: {
    tabindex: '-1',
    'aria-modal': 'true',
    '[attr.role]': '_config.role',
    '[attr.aria-labelledby]': '_config.ariaLabel ? null : _ariaLabelledByQueue[0]',
    '[attr.aria-label]': '_config.ariaLabel',
  },
})
export class ModalContainer extends CdkDialogContainer<ModalConfig> {
  protected readonly close = close;

  override attachComponentPortal<T>(portal: ComponentPortal<T>): ComponentRef<T> {
    const content = super.attachComponentPortal(portal);
    content.changeDetectorRef.detectChanges();
    const element = content.location.nativeElement as HTMLElement;
    this._SetLabel(element);
    // Each step of an overlay can have a heading of its own.
    new MutationObserver(() => this._SetLabel(element)).observe(element, { childList: true, subtree: true });
    return content;
  }

  private _SetLabel(content: HTMLElement): void {
    const [before] = this._ariaLabelledByQueue;
    const heading = content.querySelector('h1, h2');
    if (!heading || (heading.id && heading.id === before)) return;
    heading.id ||= uniqid('md-');
    if (before) this._removeAriaLabelledBy(before);
    this._addAriaLabelledBy(heading.id);
  }
}
