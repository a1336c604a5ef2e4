import type { FromFrame, ToFrame } from '../shared/core/frame-messages';

/** Stands in for the older application: it says what it was told, and asks the app for what the older one will. */
export function boot(): void {
  const root = document.querySelector('crd-app');
  const told: { session?: boolean; profile?: { firstName: string }; address: string } = { address: '' };

  addEventListener('message', ({ source, origin, data }: MessageEvent<ToFrame>) => {
    if (source !== parent || origin !== location.origin) return;
    if (data.type === 'session') told.session = true;
    if (data.type === 'routeData') Object.assign(told, data.data);
    if (data.type !== 'location') return;
    told.address = data.data;
    root?.replaceChildren(...draw());
    tell({ type: 'viewinitiated' });
  });
  tell({ type: 'booted' });

  function draw(): HTMLElement[] {
    const lines = [
      `Location: ${told.address}`,
      `Session: ${told.session ? 'yes' : 'no'}`,
      `Data: ${told.profile?.firstName ?? 'none'}`,
    ];
    return [
      element('header', 'qf-head', element('h1', '', 'Older application')),
      element(
        'main',
        'qf-main',
        element('div', 'qf-card', ...lines.map((line) => element('div', '', line))),
        button('Another page', () => tell({ type: 'event', event: '$page:navigate', data: { url: '/older/second' } })),
        button('Fail', () => tell({ type: 'event', event: '$app:error', data: { type: 'Older Error' } })),
        button('Without bars', () => tell({ type: 'ngDialog.opened' })),
        button('With bars', () => tell({ type: 'ngDialog.closed' })),
      ),
    ];
  }
}

const tell = (message: FromFrame): void => parent.postMessage(message, location.origin);

const button = (name: string, onclick: () => void): HTMLButtonElement =>
  Object.assign(element('button', 'blue-brds', name), { onclick });

function element<K extends keyof HTMLElementTagNameMap>(
  name: K,
  className: string,
  ...content: (string | HTMLElement)[]
): HTMLElementTagNameMap[K] {
  const made = Object.assign(document.createElement(name), { className });
  made.append(...content);
  return made;
}
