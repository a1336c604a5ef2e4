import { FocusTrapFactory } from '@angular/cdk/a11y';
import {
  type ConnectedPosition,
  createFlexibleConnectedPositionStrategy,
  createOverlayRef,
} from '@angular/cdk/overlay';
import { ComponentPortal, TemplatePortal } from '@angular/cdk/portal';
import {
  type ComponentRef,
  type Injector,
  inputBinding,
  TemplateRef,
  type Type,
  ViewContainerRef,
} from '@angular/core';
import { goBack, takeBack } from '../../native/back';
import { TipContent } from './tip-content';

/** A string is the text of a tip, and may contain markup. */
export type PopupContent = Type<unknown> | TemplateRef<unknown> | string;

export interface PopupOptions {
  data?: unknown;
  classes?: string;
  /** Its name for screen readers. */
  label?: string;
  /** For tips that are only read: the focus stays where it is, and taps reach the page. The opener has to close it. */
  passive?: boolean;
  /** Has the same edges as its anchor, as lists of options do. */
  wide?: boolean;
}

export interface OpenPopup {
  component: unknown;
  element: HTMLElement;
  /** Resolves when the popup is closed, in whatever way, with its result or null. */
  closed: Promise<unknown>;
  close(result?: unknown): void;
}

const gap = 6;

/** Below the anchor, or above it if there is more room. */
const places = (x: 'start' | 'center' | 'end'): ConnectedPosition[] => [
  { originX: x, overlayX: x, originY: 'bottom', overlayY: 'top', offsetY: gap },
  { originX: x, overlayX: x, originY: 'top', overlayY: 'bottom', offsetY: -gap },
];

export function openPopup(
  injector: Injector,
  anchor: Element,
  content: PopupContent,
  { data, classes = '', label, passive = false, wide = false }: PopupOptions,
): OpenPopup {
  const before = document.activeElement;
  const overlay = createOverlayRef(injector, {
    positionStrategy: createFlexibleConnectedPositionStrategy(injector, anchor)
      .withPositions(wide ? [...places('start'), ...places('end')] : places('center'))
      .withViewportMargin(12)
      .withPush(true),
    panelClass: ['qf-popup', ...classes.split(' ').filter(Boolean)],
    minWidth: wide ? anchor.getBoundingClientRect().width : undefined,
    hasBackdrop: !passive,
    backdropClass: 'cdk-overlay-transparent-backdrop',
  });

  let component: unknown;
  if (content instanceof TemplateRef) overlay.attach(new TemplatePortal(content, injector.get(ViewContainerRef)));
  else {
    const [type, input_data] = typeof content === 'string' ? [TipContent, content] : [content, data];
    const bindings = input_data === undefined ? [] : [inputBinding('data', () => input_data)];
    const component_ref: ComponentRef<unknown> = overlay.attach(
      new ComponentPortal(type, null, injector, null, bindings),
    );
    component_ref.changeDetectorRef.detectChanges(); // its position depends on its size
    component = component_ref.instance;
  }
  const element = overlay.overlayElement;
  const ends = new AbortController();
  // The app scrolls inside a container, which may contain others.
  const follow = (event: Event): void => {
    if ((event.target as Node).contains(anchor)) overlay.updatePosition();
  };
  document.addEventListener('scroll', follow, { capture: true, passive: true, signal: ends.signal });

  let result: unknown = null;
  let finish: (result: unknown) => void = () => undefined;
  const closed = new Promise<unknown>((resolve) => (finish = resolve));
  const end = (): void => {
    ends.abort();
    const had_focus = element.contains(document.activeElement);
    overlay.dispose();
    if (had_focus && before instanceof HTMLElement) before.focus();
    finish(result);
  };

  if (passive) element.role = 'tooltip';
  else {
    element.tabIndex = -1;
    element.role = 'dialog';
    element.ariaModal = 'true';
    element.ariaLabel = label ?? element.querySelector('h1, h2, h3')?.textContent ?? null;
    const trap = injector.get(FocusTrapFactory).create(element);
    ends.signal.addEventListener('abort', () => trap.destroy());
    element.focus({ preventScroll: true });
    takeBack(end);
  }
  const close = (new_result?: unknown): void => {
    result ??= new_result ?? null;
    goBack(end);
  };
  if (component) Object.assign(component, { closeDialog: close });
  overlay.backdropClick().subscribe(async ({ clientX, clientY }) => {
    close();
    await closed;
    // The tap also opens the tip of whatever it was meant for.
    const other = document.elementFromPoint(clientX, clientY)?.closest<HTMLElement>('[info-button], .tippy-word');
    if (!other || anchor.contains(other)) return;
    other.focus({ preventScroll: true });
    other.click();
  });
  overlay.keydownEvents().subscribe(({ key }) => key === 'Escape' && close());
  return { component, element, closed, close };
}
