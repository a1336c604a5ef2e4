/*
 * Shows panels and links where a phone would hand over to another app: links, the in-app browser,
 * the share sheet and the settings. Sharing waits for the member's answer, while the in-app
 * browser and the settings return at once and leave their panel open. What is changed in the
 * settings goes straight into the phone state that the other plugins read.
 */
import type { AppLauncherPlugin } from '@capacitor/app-launcher';
import { WebPlugin } from '@capacitor/core';
import type { SharePlugin } from '@capacitor/share';
import { AndroidSettings, IOSSettings, type NativeSettingsPlugin } from 'capacitor-native-settings';
import { paused } from './app';
import { ask, element } from './panel';
import { phone, setPhone } from './state';

class AppLauncher extends WebPlugin implements Pick<AppLauncherPlugin, 'openUrl'> {
  /**
   * A web address gets its own tab. Other schemes, such as `mailto:`, stay in this one, so that no
   * empty tab is left behind.
   */
  openUrl: AppLauncherPlugin['openUrl'] = async ({ url: href }) => {
    // The link isn't part of the page, so the app's rules for links don't apply to it.
    element('a', { href, target: href.startsWith('http') ? '_blank' : '_self', rel: 'noopener' }).click();
    return { completed: true };
  };
}
const appLauncher = new AppLauncher();

/** Another page in the in-app browser. */
export function showPage(address: string) {
  // The only event sent here is `exit`. It follows every way of closing the panel, including
  // `close` below.
  const events = new EventTarget();
  const link = element('a', { href: address, target: '_blank', rel: 'noopener' }, 'Open in a tab');
  // The app reads from this page, so the page is shown here.
  const frame = address.includes('/app-captcha') && element('iframe', { src: address, title: 'Another page' });
  // This isn't awaited, because the caller needs the returned view while the panel is still open.
  void ask({ title: 'Another page', text: address, body: [frame || link], actions: ['Done'], form: 'sheet' }).then(() =>
    events.dispatchEvent(new Event('exit')),
  );
  return {
    events,
    // Understands nothing but the reading of one global: `window.token` looks up `token` in the
    // frame. Other code looks up an empty name. The result is wrapped in an array, which is empty
    // if only a link is shown. The browser allows the reading only if the framed page has the same
    // origin as the app.
    run(code: string): unknown[] {
      const [, name = ''] = /^window\.(\w+)$/.exec(code) ?? [];
      return frame ? [Reflect.get(frame.contentWindow ?? {}, name)] : [];
    },
    // A second call has no effect, since a closed dialog doesn't close again or send another
    // `exit`.
    close: () => (frame || link).closest('dialog')?.close(),
  };
}

class Share extends WebPlugin implements Pick<SharePlugin, 'canShare' | 'share'> {
  canShare = async () => ({ value: true });
  share: SharePlugin['share'] = async ({ title, text, url, files = [], dialogTitle }) => {
    // Missing parts are dropped, so they leave no blank lines.
    const content = [title, text, url, ...files].filter(Boolean).join('\n');
    const pressed = await paused(() =>
      ask({ title: dialogTitle || 'Share', text: content, actions: ['Cancel', 'Send'], form: 'sheet' }),
    );
    // Cancel and a closed panel both reject; only Send resolves.
    if (pressed !== 'Send') throw new Error('Share canceled');
    return {};
  };
}
const share = new Share();

/**
 * The box sits inside its label, so a tap on the name switches it too. `set` gets the new state.
 */
const toggle = (name: string, checked: boolean, set: (on: boolean) => void): HTMLElement => {
  const box = element('input', { type: 'checkbox', checked });
  box.onchange = () => set(box.checked);
  return element('label', {}, name, box);
};

class NativeSettings extends WebPlugin implements Pick<NativeSettingsPlugin, 'open'> {
  open: NativeSettingsPlugin['open'] = async ({ optionAndroid, optionIOS }) => {
    const { notifications, biometry } = phone();
    // The caller may name a page for each platform, and either one is enough to choose the
    // biometric switch. Everything else leads to the switch for notifications.
    const biometric = optionAndroid === AndroidSettings.Security || optionIOS === IOSSettings.TouchIdPasscode;
    // Switching biometry on gives `touch`, even if the phone had `face` before, and both
    // directions end a lockout.
    const body = [
      biometric
        ? toggle('Fingerprint', biometry !== 'none', (on) => setPhone({ biometry: on ? 'touch' : 'none', refused: 0 }))
        : toggle('Notifications', notifications === 'granted', (on) =>
            setPhone({ notifications: on ? 'granted' : 'denied' }),
          ),
    ];
    // The promise returned to the caller doesn't wait for the panel. The switches store their
    // change at once, and the app hears of its return when the panel closes.
    void paused(() => ask({ title: 'Settings', body, actions: ['Back to Quillfin'], form: 'screen' }));
    return { status: true };
  };
}
const nativeSettings = new NativeSettings();

export { appLauncher as AppLauncher, nativeSettings as NativeSettings, share as Share };
