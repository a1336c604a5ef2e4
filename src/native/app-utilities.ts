import { getDarkModeScheme, getThemePref, setThemePref } from '../shared/session/user-session';
import { Device } from './device';
import { emitPauseResume } from './expected-pause';

export { BrowserTabOpen, OpenInAppBrowser } from './in-app-browser';
export { CachePlatform, MockNativeGlobals, platform } from './platform';
export { OpenFile, OpenSavedFile, SaveBase64File } from './saved-files';
export { GetSupportID, SetSupportID } from './support-id';

export const GetAppInfo = (): ReturnType<typeof Device.app.info> => Device.app.info();
export const getAppVersion = async (): Promise<string> => (await Device.app.info()).version;
export const GetUpTime = (): Promise<number> => Device.info.upTime();

export const GetSystemTheme = (): 'dark' | 'light' => (getDarkModeScheme().matches ? 'dark' : 'light');
/** The theme that the member chose; "auto" follows the system. */
export const GetTheme = (): string => getThemePref() ?? 'auto';
export const SetTheme = (theme: string): void => setThemePref(theme);

export const setStatusBarColor = (hex: string): Promise<void> => Device.bars.color(hex);
export const setStatusBarStyle = (background: 'light' | 'dark'): Promise<void> => Device.bars.style(background);
export const overlaysWebView = (on: boolean): Promise<void> => Device.bars.overlay(on);

export const CopyToClipboard = (text: string): Promise<void> => Device.clipboard.write(text);

/** These messages mean that the member closed the sheet without sharing, which isn't a failure. */
const closed = /aborterror|cancel|dismiss/i;

async function openSheet(content: Parameters<typeof Device.share.open>[0]): Promise<void> {
  emitPauseResume();
  if (!(await Device.share.possible())) throw new Error('Sharing is not supported on this platform');
  try {
    await Device.share.open(content);
  } catch (failure) {
    if (!closed.test(failure instanceof Error ? failure.message : String(failure))) throw failure;
  }
}

export const Share = (title: string, text: string, url?: string): Promise<void> =>
  openSheet({ title, text: text || undefined, url, dialogTitle: title });

/** From the share sheet, a file can be saved, sent, or opened in another app. `uri` is the file's own address. */
export const ShareFile = (name: string, uri: string): Promise<void> =>
  openSheet({ title: name, files: [uri], dialogTitle: name });
