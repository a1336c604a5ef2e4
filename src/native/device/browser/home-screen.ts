import type { Notification } from '../device';
import { ask, element } from './panel';
import { searchPhone } from './searchable';
import { phone, setPhone, startApp } from './state';

/** What the member tapped to come back: a notification, a search result, or neither for the app's own icon. */
interface Start {
  tapped: Notification | null;
  result: string | null;
}

/**
 * Shows the home screen while the app is in the background. It ends with a tap on the app, a notification or a search
 * result.
 */
export async function homeScreen(): Promise<Start> {
  let start: Start = { tapped: null, result: null };
  let closed = false;

  const arrived = element('menu');
  const leave = (): void => arrived.closest('dialog')?.close();
  const row = (text: string, taken: () => Partial<Start>): HTMLElement => {
    const onclick = (): void => {
      start = { ...start, ...taken() };
      leave();
    };
    return element('button', { type: 'button', onclick }, text);
  };
  const show = (): void =>
    arrived.replaceChildren(
      ...phone().arrived.map((notification, i) =>
        row([notification.title, notification.body].filter(Boolean).join(': '), () => {
          setPhone({ arrived: phone().arrived.toSpliced(i, 1) });
          return { tapped: notification };
        }),
      ),
    );
  show();
  document.addEventListener('phone:arrived', show);
  document.addEventListener('phone:return', leave);

  const results = element('menu');
  const field = element('input', { type: 'search', placeholder: 'Search', ariaLabel: 'Search' });
  field.oninput = () =>
    results.replaceChildren(...searchPhone(field.value).map(({ title, uri }) => row(title, () => ({ result: uri }))));

  const close = element('button', { type: 'button' }, 'Close the app');
  close.onclick = () => {
    closed = true;
    close.remove();
  };
  const { badge } = phone();
  const text = badge ? `${badge} unread` : undefined;
  const body = [field, results, arrived, close];
  await ask({ form: 'screen', title: 'Home screen', text, body, actions: ['Quillfin'] });
  document.removeEventListener('phone:arrived', show);
  document.removeEventListener('phone:return', leave);
  if (!closed) return start;

  // A closed app starts from the beginning, and learns only then what was tapped. So this page is left, and the caller
  // waits for a promise that never resolves.
  setPhone(start);
  // The system forgets what belonged to the closed window. `shell` is about the browser that stands for the phone.
  const shell = sessionStorage.getItem('shell');
  sessionStorage.clear();
  if (shell) sessionStorage.setItem('shell', shell);
  startApp();
  return new Promise(() => undefined);
}
