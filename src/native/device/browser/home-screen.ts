import type { Notification } from '../device';
import { ask, element } from './panel';
import { phone, setPhone, startAddress } from './state';

/** The phone while the app is in the background. It ends with a tap on the app, or on a notification, which it gives. */
export async function homeScreen(): Promise<Notification | null> {
  let tapped: Notification | null = null;
  let closed = false;

  const arrived = element('menu');
  const leave = (): void => arrived.closest('dialog')?.close();
  const row = (one: Notification, i: number): HTMLElement => {
    const onclick = (): void => {
      tapped = one;
      setPhone({ arrived: phone().arrived.toSpliced(i, 1) });
      leave();
    };
    return element('button', { type: 'button', onclick }, [one.title, one.body].filter(Boolean).join(': '));
  };
  const show = (): void => arrived.replaceChildren(...phone().arrived.map(row));
  show();
  document.addEventListener('phone:arrived', show);
  document.addEventListener('phone:return', leave);

  const close = element('button', { type: 'button' }, 'Close the app');
  close.onclick = () => {
    closed = true;
    close.remove();
  };
  const { badge } = phone();
  const text = badge ? `${badge} unread` : undefined;
  await ask({ form: 'screen', title: 'Home screen', text, body: [arrived, close], actions: ['Quillfin'] });
  document.removeEventListener('phone:arrived', show);
  document.removeEventListener('phone:return', leave);
  if (!closed) return tapped;

  // A closed app starts from the beginning, and hears then what was tapped.
  setPhone({ tapped });
  location.assign(startAddress());
  return new Promise(() => undefined);
}
