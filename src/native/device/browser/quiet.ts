/*
 * Answers calls to plugins that have nothing to show in a browser, so that the app can make them
 * without checking where it runs. The methods resolve at once and change nothing.
 */
import { WebPlugin } from '@capacitor/core';
import type { ScreenReaderPlugin } from '@capacitor/screen-reader';

const done = (): Promise<void> => Promise.resolve();

/** Stands in for plugins whose effect a browser can't show. */
class Quiet extends WebPlugin {
  setEnabled = done;
  logEvent = done;
  setCurrentScreen = done;
  crash = done;
  setBackgroundColor = done;
  setOverlaysWebView = done;
}
/**
 * One object serves four plugins, so they also share the listeners that `WebPlugin` keeps.
 */
const quiet = new Quiet();

const installReferrer = { getInstallReferrer: async () => ({ referrer: '' }) };

class ScreenReader extends WebPlugin implements Pick<ScreenReaderPlugin, 'isEnabled' | 'speak'> {
  isEnabled = async () => ({ value: false });
  speak = done;
}
const screenReader = new ScreenReader();

/**
 * The names must match the list in `index.ts`, which finds each plugin by its export.
 */
export {
  installReferrer as InstallReferrer,
  quiet as FirebaseAnalytics,
  quiet as FirebaseCrashlytics,
  quiet as Keyboard,
  quiet as StatusBar,
  screenReader as ScreenReader,
};
