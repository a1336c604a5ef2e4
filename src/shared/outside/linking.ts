import { Device } from '../../native/device';
import { isOnPhone } from '../util/platform';

export interface LinkingEnd {
  code?: number | string;
  reason?: string;
}

export interface LinkingSignals {
  /** The member has finished. The service knows which accounts were linked. */
  done: (event: LinkingEnd & Record<string, unknown>) => void;
  /** Also called when the member leaves, with the reason "cancel". */
  error: (event: LinkingEnd) => void;
  /** Reports what the member does in the widget. */
  user?: (event: Record<string, unknown>) => void;
}

/**
 * Opens the partner's widget for linking a bank. In the phone app, it is a screen of its own; on the web, a frame
 * inside `place`. `address` comes from the service and works only once. Call the returned function to close the widget.
 */
export function launchLinking(address: string, place: HTMLElement, signals: LinkingSignals): () => void {
  if (!isOnPhone()) return frame(address, place, signals);
  let open = true;
  const tell = (then: () => void): void => {
    if (open) then();
    open = false;
  };
  Device.finicity.launch({ url: address }).then(
    (event) => tell(() => signals.done({ ...(event as object) })),
    (failure: { data?: { status?: string } & LinkingEnd }) => {
      const { status, code, reason } = failure?.data ?? {};
      tell(() => signals.error({ code, reason: status === 'canceled' ? 'cancel' : (reason ?? status) }));
    },
  );
  return () => void (open = false);
}

function frame(address: string, place: HTMLElement, signals: LinkingSignals): () => void {
  const { origin, href } = new URL(address, location.href);
  const element = document.createElement('iframe');
  element.title = 'Link your accounts';
  Object.assign(element.style, { width: '100%', height: '100%', border: '0' });

  // The widget may not be listening yet, so repeat this until it answers.
  const call = (): void => element.contentWindow?.postMessage({ type: 'ping', platform: 'iframe' }, origin);
  const calling = setInterval(call, 1_000);

  function hear({ source, origin: from, data }: MessageEvent<{ type?: string; data?: Record<string, unknown> }>): void {
    if (source !== element.contentWindow || from !== origin) return;
    const event = data.data ?? {};
    if (data.type === 'ack') clearInterval(calling);
    else if (data.type === 'user') signals.user?.(event);
    // The bank's own sign-in page doesn't work in a frame.
    else if (data.type === 'url') window.open((data as { url?: string }).url, '_blank', 'noopener');
    else if (data.type === 'done') end(() => signals.done(event));
    else if (data.type === 'error') end(() => signals.error(event));
    else if (data.type === 'cancel') end(() => signals.error({ ...event, reason: 'cancel' }));
  }

  function end(then?: () => void): void {
    clearInterval(calling);
    removeEventListener('message', hear);
    element.remove();
    then?.();
  }

  addEventListener('message', hear);
  element.src = href;
  place.append(element);
  return () => end();
}
