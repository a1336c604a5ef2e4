import {
  booleanAttribute,
  DestroyRef,
  Directive,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';

/** A picture from the service. Angular checks its address, and an empty address removes it. */
@Directive({ selector: 'img[ng-img]', host: { '[attr.src]': 'address() || null' } })
export class ngImg {
  readonly address = input<string | null | undefined>('', { alias: 'ng-img' });
}

/** Replaces a picture that can't be loaded, or tells the page. `[on-img-error]="null"` shows nothing instead. */
@Directive({ selector: 'img[on-img-error], img[image-failed], img[onImageFailed]', host: { '(error)': '_Fail()' } })
export class ImageError {
  readonly fallback = input<string | null | undefined>(null, { alias: 'on-img-error' });
  readonly failed = output({ alias: 'image-failed' });
  readonly onImageFailed = output();

  private readonly _host = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;

  protected _Fail(): void {
    const fallback = this.fallback();
    // The replacement may be missing too.
    if (this._host.getAttribute('src') === fallback) return;
    if (fallback) this._host.src = fallback;
    this.failed.emit();
    this.onImageFailed.emit();
  }
}

/**
 * `defer-src` loads a picture when it comes near the screen. `preload-src` loads it at once, but shows it only when it
 * is complete.
 */
@Directive({
  selector: 'img[defer-src], img[preload-src]',
  host: { loading: 'lazy', decoding: 'async', '[attr.src]': '_shown()', '(error)': '_Fail()' },
})
export class ImageLoader {
  readonly deferred = input<string | null | undefined>('', { alias: 'defer-src' });
  readonly preloaded = input<string | null | undefined>('', { alias: 'preload-src' });
  readonly fallback = input<string | null | undefined>('', { alias: 'src-fallback' });
  /** Public, but without effect: pages are only rendered in the browser. */
  readonly hydrate = input(false, { alias: 'ui-hydrate', transform: booleanAttribute });
  readonly imageFailed = output();

  protected readonly _shown = signal<string | null>(null);

  constructor() {
    let destroyed = false;
    inject(DestroyRef).onDestroy(() => (destroyed = true));
    effect(() => {
      const address = this.preloaded();
      if (!address) return this._shown.set(this.deferred() || null);
      const picture = new Image();
      picture.src = address;
      const is_current = (): boolean => !destroyed && this.preloaded() === address;
      picture.decode().then(
        () => is_current() && this._shown.set(address),
        () => is_current() && this._Fail(),
      );
    });
  }

  protected _Fail(): void {
    const fallback = this.fallback() || null;
    if (fallback && this._shown() === fallback) return;
    this._shown.set(fallback);
    this.imageFailed.emit();
  }
}

/** Does the same for a picture that isn't in a template. Call the returned function to stop. */
export function DeferImage(image: HTMLImageElement, default_image = ''): () => void {
  const address = image.getAttribute('src') ?? image.dataset['src'] ?? '';
  image.removeAttribute('src');
  image.removeAttribute('data-src');
  image.loading = 'lazy';
  const fail = (): void => void (default_image && (image.src = default_image));
  image.addEventListener('error', fail, { once: true });
  if (address) image.src = address;
  return () => image.removeEventListener('error', fail);
}
