/*
 * Lets a member drag, nudge and enlarge a picture behind a fixed window and hands out the visible
 * square as a data URL. Pointer and key handlers turn a distance on the screen into a new center,
 * measured in picture pixels. That center, the zoom and the natural size feed one computed square,
 * from which both the placement on the screen and the final crop are derived, so the two agree.
 * Before the image has loaded there is no size and so no square.
 */
import { Component, computed, type ElementRef, input, output, signal, viewChild } from '@angular/core';
import { drawSquare, squareAround } from '../../../shared/util/square-picture';

/**
 * Directions in which the center moves over the picture, not the picture itself: ArrowRight brings
 * more of the right side into view, so the picture slides left.
 */
const arrows: Partial<Record<string, [x: number, y: number]>> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};

/** Crops a picture to a circle. The member can move and enlarge it. */
@Component({
  selector: 'picture-frame',
  template: `
    <div
      #window
      class="window"
      tabindex="0"
      role="group"
      aria-label="Your picture. Drag it or use the arrow keys until it sits right."
      (pointerdown)="_Hold($event)"
      (pointermove)="_Drag($event)"
      (keydown)="_Press($event)"
    >
      <img
        #picture
        alt=""
        draggable="false"
        [src]="src()"
        [style.width.%]="place().width"
        [style.left.%]="place().left"
        [style.top.%]="place().top"
        (load)="size.set({ width: picture.naturalWidth, height: picture.naturalHeight })"
        (error)="unreadable.emit()"
      />
    </div>
    <div class="range">
      <div class="track"><i [style.right.%]="100 - ((zoom() - 1) / (most - 1)) * 100"></i></div>
      <input
        #range
        type="range"
        aria-label="Size of the picture"
        min="1"
        step="0.1"
        [max]="most"
        [value]="zoom()"
        (input)="zoom.set(range.valueAsNumber)"
      />
    </div>
  `,
  styleUrl: 'picture-frame.scss',
})
export class PictureFrame {
  readonly src = input.required<string>();
  readonly unreadable = output();

  protected readonly most = 4;
  protected readonly zoom = signal(1);
  protected readonly size = signal<{ width: number; height: number } | null>(null);
  /**
   * The point of the picture that is in the center of the circle. Missing coordinates mean the picture's own center.
   */
  private readonly _center = signal<{ x?: number; y?: number }>({});
  private readonly _square = computed(() => {
    const size = this.size();
    return size && squareAround(size, this.zoom(), this._center().x, this._center().y);
  });
  /** The size and position of the picture, relative to the circle. */
  protected readonly place = computed(() => {
    const [size, square] = [this.size(), this._square()];
    // Before loading, the picture simply fills the width of the window.
    if (!size || !square) return { width: 100, left: 0, top: 0 };
    // Percentages of the square's side. With a side of 500, a picture 1000 wide gets a width of
    // 200, and a square starting at 250 gives a left of -50.
    const share = (length: number): number => (length / square.side) * 100;
    return { width: share(size.width), left: -share(square.left), top: -share(square.top) };
  });

  private readonly _window = viewChild.required<ElementRef<HTMLElement>>('window');
  private readonly _picture = viewChild.required<ElementRef<HTMLImageElement>>('picture');
  private _held = { x: 0, y: 0 };

  /** The cropped picture as a data URL; null until it has been loaded. */
  Take(): string | null {
    const square = this._square();
    return square && drawSquare(this._picture().nativeElement, square);
  }

  protected _Hold({ pointerId, clientX: x, clientY: y }: PointerEvent): void {
    // Keeps the moves coming to this element when the pointer leaves it during a drag.
    this._window().nativeElement.setPointerCapture(pointerId);
    this._held = { x, y };
  }

  protected _Drag({ buttons, clientX: x, clientY: y }: PointerEvent): void {
    // Without a pressed button the pointer is only passing over.
    if (!buttons) return;
    // Old minus new, so the picture follows the pointer: dragging 30 to the right moves the center
    // 30 to the left.
    this._Move(this._held.x - x, this._held.y - y);
    this._held = { x, y };
  }

  protected _Press(event: KeyboardEvent): void {
    const to = arrows[event.key];
    if (!to) return;
    // Otherwise the arrow keys would scroll the page as well.
    event.preventDefault();
    this._Move(to[0] * 10, to[1] * 10);
  }

  /** Moves the picture by a number of pixels. */
  private _Move(x: number, y: number): void {
    const square = this._square();
    if (!square) return;
    // The start is the square in use, because the coordinates in _center can still be missing.
    const { left, top, side } = square;
    // Picture pixels per screen pixel. A side of 800 in a window 200 wide gives 4, so one arrow
    // key press moves the center by 40.
    const scale = side / this._window().nativeElement.clientWidth;
    this._center.set({ x: left + side / 2 + x * scale, y: top + side / 2 + y * scale });
  }
}
