/*
 * Plays a decorative CSS animation of 1.5 seconds and emits onLanded when the browser reports its
 * end. The host moves by equal shares of the window's width and height, so its path follows the
 * diagonal from bottom left to top right at any window size, and the rotation by atan2 lines the
 * trail up with it. Its position is the same at 35% and 65%, which makes a pause of 0.45 seconds.
 * Clicks pass through to the page below.
 */
import { Component, output } from '@angular/core';
import feather from '@phosphor-icons/core/fill/feather-fill.svg';
import { pageParts } from '../../../shared/forms/page-parts';

/** An animation after everything has been confirmed: a feather flies across the page and pauses in the middle. */
@Component({
  selector: 'alerts-flight',
  imports: [pageParts],
  template: '<i></i><qf-icon [src]="feather" />',
  styles: `
    :host {
      position: fixed;
      left: 0;
      bottom: 0;
      z-index: var(--qf-z-sticky);
      display: flex;
      align-items: center;
      margin: 0 0 -32px -160px;
      color: var(--qf-wax);
      rotate: calc(-1 * atan2(100vh, 100vw));
      transform-origin: right;
      pointer-events: none;
      animation: fly 1.5s ease-out both;
    }
    i {
      width: 96px;
      height: 4px;
      border-radius: 2px;
      background: linear-gradient(to right, transparent, currentColor);
    }
    qf-icon {
      width: 64px;
      height: 64px;
      rotate: 45deg;
    }
    @keyframes fly {
      from {
        translate: 5vw -5vh;
        opacity: 0;
      }
      35% {
        translate: 50vw -50vh;
        opacity: 1;
      }
      65% {
        translate: 50vw -50vh;
        opacity: 1;
        animation-timing-function: ease-in;
      }
      to {
        translate: 95vw -95vh;
        opacity: 0;
      }
    }
    @media (prefers-reduced-motion: reduce) {
      :host {
        display: none;
      }
    }
  `,
  host: { 'aria-hidden': 'true', '(animationend)': 'onLanded.emit()' },
})
export class AlertsFlight {
  /**
   * Tells the parent that the flight is over, so that it can remove this element.
   */
  readonly onLanded = output();
  protected readonly feather = feather;
}
