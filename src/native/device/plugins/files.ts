/*
 * Reads, saves and shows files, and gets photos from the camera or the library. `save` writes to
 * the cache directory and returns the `uri` that `view` needs to open the file. A photo usually
 * comes straight from `pick`; `lost` receives it when Android ended the app in the meantime.
 */
import { App } from '@capacitor/app';
import { Camera, CameraResultType, CameraSource } from '@capacitor/camera';
import { FileViewer } from '@capacitor/file-viewer';
import { Directory, Filesystem } from '@capacitor/filesystem';
import type { Device, Photo } from '../device';

export const files: Device['files'] = {
  read: async (path) => (await Filesystem.readFile({ path })).data,
  async save(path, data) {
    // Without an encoding the plugin takes the data as Base64 and writes the decoded bytes. The
    // system may empty this directory when it needs space.
    const { uri } = await Filesystem.writeFile({ path, data, directory: Directory.Cache });
    return { path, uri };
  },
  view: ({ uri }) => FileViewer.openDocumentFromLocalPath({ path: uri }),
};

export const photos: Device['photos'] = {
  async pick(source) {
    try {
      return await Camera.getPhoto({
        source: source === 'camera' ? CameraSource.Camera : CameraSource.Photos,
        // Otherwise the plugin would leave the picture on the phone.
        resultType: CameraResultType.Base64,
        quality: 85,
      });
    } catch (error) {
      const { message } = error as Error;
      // The plugin reports a cancelled choice as an error, which only its message tells apart from
      // a real failure.
      if (/cancel/i.test(message)) return null;
      // The system asks only once.
      throw /denied/i.test(message) ? new Error("Allow the camera for Quillfin in your phone's settings.") : error;
    }
  },
  // The system keeps the result for the first listener.
  lost: () =>
    new Promise((resolve) => {
      // Results of other plugins and failed ones are ignored, and the promise stays pending.
      void App.addListener('appRestoredResult', ({ pluginId, success, data }) => {
        if (pluginId === 'Camera' && success) resolve(data as Photo);
      });
    }),
};
