/*
 * Hands the app's wishes for the system bars, splash screen, keyboard and screen reader to their
 * plugins, and keeps no state of its own.
 */
import { SystemBars, SystemBarsStyle } from '@capacitor/core';
import { Keyboard } from '@capacitor/keyboard';
import { ScreenReader } from '@capacitor/screen-reader';
import { SplashScreen } from '@capacitor/splash-screen';
import { StatusBar } from '@capacitor/status-bar';
import type { Device } from '../device';
import { off } from './off';

/**
 * The keys name the background, not the text: `Dark` gives light text for a dark one.
 */
const styles = { light: SystemBarsStyle.Light, dark: SystemBarsStyle.Dark, auto: SystemBarsStyle.Default };

export const bars: Device['bars'] = {
  color: (color) => StatusBar.setBackgroundColor({ color }),
  style: (background) => SystemBars.setStyle({ style: styles[background] }),
  overlay: (overlay) => StatusBar.setOverlaysWebView({ overlay }),
};

export const splash: Device['splash'] = {
  hide: () => SplashScreen.hide(),
};

export const keyboard: Device['keyboard'] = {
  // The cast only satisfies the plugin's types, which have one overload per event. The event's
  // real name is passed unchanged.
  on: (event, handle) => off(Keyboard.addListener(event as 'keyboardWillShow', handle)),
  showDone: () => Keyboard.setAccessoryBarVisible({ isVisible: true }),
};

export const reader: Device['reader'] = {
  running: async () => (await ScreenReader.isEnabled()).value,
  speak: (value) => ScreenReader.speak({ value }),
};
