/*
 * Answers questions about the device with fixed sample data, taking the iPhone or the Android
 * record according to the platform check. The up time is really the number of milliseconds since
 * 1970, so a single reading says nothing about a start, and only the difference between two
 * readings is of use.
 */
import { WebPlugin } from '@capacitor/core';
import type { DevicePlugin } from '@capacitor/device';
import { isNativeIOS } from '../../../shared/util/platform';

const models = {
  ios: { platform: 'ios', operatingSystem: 'ios', model: 'iPhone14,2', manufacturer: 'Apple', osVersion: '17.1' },
  android: {
    platform: 'android',
    operatingSystem: 'android',
    model: 'Pixel 8',
    manufacturer: 'Google',
    osVersion: '14',
  },
} as const;

class Device extends WebPlugin implements Pick<DevicePlugin, 'getId' | 'getInfo'> {
  getId = async () => ({ identifier: 'sample-phone' });
  getInfo = async () => ({ ...models[isNativeIOS() ? 'ios' : 'android'], isVirtual: false, webViewVersion: '130' });
}
const device = new Device();

/** A browser doesn't know when the machine was started, but its clock runs as steadily. */
const clock = { getUpTime: async () => ({ value: Date.now() }) };

export { clock as Clock, device as Device };
