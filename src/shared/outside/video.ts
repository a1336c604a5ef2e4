/*
 * Decides whether an address may be shown in a frame, and from where. YouTube links are rewritten
 * to an embed address; others must share the origin of the configured video host. `OutsideVideo`
 * derives one source from these two checks and adds a frame for it, or shows a picture with the
 * title when there is none.
 */
import { afterRenderEffect, Component, computed, ElementRef, inject, input } from '@angular/core';
import play from '@phosphor-icons/core/regular/play-circle.svg';
import { settings } from '../core/settings';

/** The address of a video if it is on our video host. Pages of other hosts must not be shown in a frame. */
export function videoAddress(address: string, host: string): string | null {
  // The host is also the base, so a path such as "/budget" resolves to a page on it. An unreadable
  // address gives null.
  const url = host ? URL.parse(address, host) : null;
  return url && url.origin === URL.parse(host)?.origin ? url.href : null;
}

/** The embed address for a link to a YouTube video; empty for any other address. */
export function GetYoutubeEmbedUrl(address: string): string {
  const url = URL.parse(address);
  const host = url?.hostname.replace(/^www\./, '').replace(/^m\./, '') ?? '';
  const [first, second = ''] = url?.pathname.split('/').filter(Boolean) ?? [];
  const { main, noCookie, short } = settings.youtube;
  let id = '';
  if (host === short) id = first ?? '';
  else if (![main, noCookie].some((domain) => `.${host}`.endsWith(`.${domain}`))) return '';
  else if (url?.pathname === '/watch') id = url.searchParams.get('v') ?? '';
  else if (first && ['embed', 'shorts', 'live'].includes(first)) id = second;
  // An empty id is returned as it is, so the caller sees no embed address.
  return id && `https://www.${main}/embed/${encodeURIComponent(id)}?playsinline=1&rel=0&modestbranding=1`;
}

/** A video from the service, or a picture if the video isn't available. */
@Component({
  selector: 'outside-video',
  template: `
    @if (!source()) {
      <div class="picture" role="img" [attr.aria-label]="'Video: ' + title()">
        <img alt="" [src]="play" />
        {{ title() }}
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      aspect-ratio: 16 / 9;
      overflow: hidden;
      border-radius: 16px;
      background: var(--qf-ink);
      color: #ececf5;
    }
    .picture {
      display: grid;
      place-content: center;
      justify-items: center;
      gap: 8px;
      height: 100%;
      padding: 16px;
      text-align: center;
    }
    img {
      width: 48px;
      filter: invert(1);
    }
  `,
})
export class OutsideVideo {
  readonly address = input.required<string>();
  readonly title = input.required<string>();

  protected readonly play = `data:image/svg+xml,${encodeURIComponent(play)}`;
  /**
   * An empty video setting turns off YouTube too: the result is then empty, `videoAddress` gets no
   * host and returns null, and the picture appears.
   */
  private readonly _embedded = computed(() => settings.outside.video && GetYoutubeEmbedUrl(this.address()));
  protected readonly source = computed(() => this._embedded() || videoAddress(this.address(), settings.outside.video));

  constructor() {
    const { nativeElement: host } = inject<ElementRef<HTMLElement>>(ElementRef);
    // The frame is created by hand with its source set before it is attached. A new address or
    // title runs this again, after the previous frame was removed.
    afterRenderEffect((ended) => {
      const source = this.source();
      if (!source) return;
      const frame = document.createElement('iframe');
      const title = `${this.title()}${this._embedded() && ' | YouTube video player Video Embed'}`;
      Object.assign(frame, { src: source, title, allowFullscreen: true, loading: 'lazy' });
      Object.assign(frame.style, { width: '100%', height: '100%', border: '0' });
      host.append(frame);
      ended(() => frame.remove());
    });
  }
}
