// What the app uses of two packages that bring no types.
declare module 'packery' {
  export interface PackeryItem {
    element: HTMLElement;
    rect: { x: number; y: number; width: number; height: number };
  }
  export default class Packery {
    constructor(element: HTMLElement, options: object);
    /**
     * Layout places the items in the order of this list.
     */
    items: PackeryItem[];
    layout(): void;
    /**
     * Closes gaps but keeps the items' horizontal positions, unlike `layout`.
     */
    shiftLayout(): void;
    /**
     * Collects the items again in the order of the document, without placing them; `layout` has to
     * follow.
     */
    reloadItems(): void;
    sortItemsByPosition(): void;
    fit(element: HTMLElement, x?: number, y?: number): void;
    bindDraggabillyEvents(draggable: object): void;
    on(event: string, handle: () => void): void;
    destroy(): void;
  }
}

declare module 'draggabilly' {
  export default class Draggabilly {
    constructor(element: HTMLElement, options: object);
    isDragging: boolean;
    on(event: 'dragStart' | 'dragEnd', handle: () => void): void;
    /**
     * Declared apart because its handler gets arguments. `vector` is the distance from where the
     * press began.
     */
    on(
      event: 'pointerMove',
      handle: (event: Event, pointer: { clientY: number }, vector: { x: number; y: number }) => void,
    ): void;
    destroy(): void;
  }
}
