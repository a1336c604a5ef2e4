import type { AppPlugin } from '@capacitor/app';
import { WebPlugin } from '@capacitor/core';

class App extends WebPlugin implements Pick<AppPlugin, 'getInfo' | 'minimizeApp'> {
  getInfo = async () => ({ name: 'Quillfin', id: 'com.quillfin.sample', build: '1', version: '5.2.0' });
  minimizeApp = async () => void document.dispatchEvent(new CustomEvent('phone', { detail: 'leave' }));

  /** What happens to the app, as the phone tells it. */
  Tell(event: 'pause' | 'resume' | 'backButton' | 'appUrlOpen', data?: object): void {
    this.notifyListeners(event, data);
  }
}
export const app = new App();

let away = false;

/** Whether something else covers the app. */
export const isAway = (): boolean => away;

export function move(to_away: boolean): void {
  if (away === to_away) return;
  away = to_away;
  app.Tell(away ? 'pause' : 'resume');
}

/** Pauses the app while a prompt of the system covers the screen. */
export async function paused<T>(show: () => Promise<T>): Promise<T> {
  move(true);
  try {
    return await show();
  } finally {
    move(false);
  }
}
