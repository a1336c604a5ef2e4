import { events } from '../../shared/core/events';
import { Device } from '../device';

interface Progress {
  percent: number;
  text: string;
}

const splash = document.createElement('div');
splash.id = 'app-splash';
let progress: Progress | null = null;
let timer: ReturnType<typeof setTimeout> | undefined;

function show(): void {
  if (splash.isConnected) return;
  // This is how the page looks before any script runs, so that one follows the other without a flicker.
  splash.className = 'first-paint';
  splash.replaceChildren(Object.assign(document.createElement('p'), { textContent: 'Quillfin' }));
  document.body.append(splash);
  void Device.splash.hide().catch(() => undefined);
}

/** The splash screen stays until the next page has loaded or failed to load. */
export function ShowSplashScreen(delay = 0): void {
  clearTimeout(timer);
  if (delay) timer = setTimeout(show, delay);
  else show();
}

export function HideSplashScreen(): void {
  clearTimeout(timer);
  progress = null;
  splash.remove();
}

/** `percent` goes from 0 to 100 and is reached in `duration` milliseconds. Without `text`, the old text stays. */
export function SetUpdatesProgress(percent: number, duration = 0, text = progress?.text ?? ''): void {
  show();
  progress = { percent, text };
  splash.className = 'updating';
  let bar = splash.querySelector('progress');
  const caption = splash.querySelector('span') ?? document.createElement('span');
  if (!bar) {
    bar = Object.assign(document.createElement('progress'), { max: 100 });
    const note = document.createElement('small');
    note.textContent = 'Please keep the app in foreground to ensure the process is successful.';
    splash.append(caption, bar, note);
  }
  caption.textContent = text;
  bar.ariaLabel = text;
  bar.style.setProperty('--duration', `${duration}ms`);
  bar.style.setProperty('--done', `${percent}%`);
  bar.value = percent;
}

const settled = (): void => void (progress ?? HideSplashScreen());
events.subscribe('$page:vlm:pageload', settled);
events.subscribe('$page:navigate:error', settled);
