import { isNativeIOS, isWeb } from '../shared/util/platform';
import { captureException } from '../shared/core/report';
import { Device } from './device';
import { sharedWithFrame } from './one-state';

/** What the older application reads about the phone from the top window. */
interface LegacyDevice {
  nativeRuntimeVersion?: string;
  platform?: string;
  version?: string;
  model?: string;
  uuid?: string;
}
interface LegacyWindow {
  device?: LegacyDevice;
  nativeRuntime?: { platformId?: string };
}
export const legacyWindow = (): LegacyWindow => (window.top ?? window) as unknown as LegacyWindow;

const cached = sharedWithFrame<{ platform: string | null }>('platform', { platform: null });

/** "android", "ios", or "iosx" for an iPhone or iPad whose display reaches the edges. */
export function platform(): string {
  if (cached.platform) return cached.platform;
  return isWeb() ? 'web' : isNativeIOS() ? 'ios' : 'android';
}

const with_button = ['iphone10,4', 'iphone10,5', 'iphone12,8', 'iphone14,6'];

export function platformName(reported: string, model: string): string {
  const name = reported.toLowerCase();
  const [device, kind, major] = /^(iphone|ipad)(\d+),\d+/.exec(model.toLowerCase()) ?? [];
  if (name !== 'ios' || !device || with_button.includes(device)) return name;
  return Number(major) >= (kind === 'ipad' ? 13 : 10) ? 'iosx' : name;
}

/** Resolves when the phone has said what it is, or has failed to. */
export async function CachePlatform(): Promise<void> {
  try {
    const { platform: reported, model } = await Device.info.get();
    cached.platform = platformName(reported, model);
  } catch (error) {
    captureException(error);
  }
}

export function MockNativeGlobals(): void {
  const globals = legacyWindow();
  globals.nativeRuntime = { ...globals.nativeRuntime, platformId: 'unknown' };
  const device = (globals.device ??= {});
  device.nativeRuntimeVersion = '8.0.1';
  const unknown = (): void => undefined;
  Device.info.get().then((info) => Object.assign(device, info), unknown);
  Device.info.id().then((uuid) => (device.uuid = uuid), unknown);
}
