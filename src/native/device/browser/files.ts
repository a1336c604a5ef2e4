/*
 * Lets the member pick a photo and open a stored document with what a browser offers. A photo goes
 * from a file chooser into memory and comes back as base64 text. A document takes the opposite
 * way, from the app's file storage through an object URL into a new tab.
 */
import type { CameraPlugin } from '@capacitor/camera';
import { WebPlugin } from '@capacitor/core';
import type { FileViewerPlugin } from '@capacitor/file-viewer';
import { Filesystem } from '@capacitor/filesystem';
import { bytesOf } from '../../../shared/util/bytes';
import { paused } from './app';
import { element } from './panel';

class Camera extends WebPlugin implements Pick<CameraPlugin, 'getPhoto'> {
  getPhoto: CameraPlugin['getPhoto'] = async () => {
    const input = element('input', { type: 'file', accept: 'image/*' });
    // The app is told of a pause while the chooser is open, and of its return however the choice
    // ends.
    const file = await paused(
      () =>
        new Promise<File | undefined>((resolve) => {
          input.onchange = () => resolve(input.files?.[0]);
          // Without this the promise would stay open after a cancel, and the app would stay
          // paused.
          input.oncancel = () => resolve(undefined);
          input.click();
        }),
    );
    // A cancel and an empty selection both end here, so a caller never gets a photo without a
    // file.
    if (!file) throw new Error('User cancelled photos app');
    // `btoa` accepts only characters up to 255, so each byte becomes one character. The bytes FF
    // D8, for example, end up as `/9g=`.
    const bytes = Array.from(new Uint8Array(await file.arrayBuffer()), (byte) => String.fromCharCode(byte));
    // The format is the type without its prefix: `image/jpeg` gives `jpeg`.
    return { format: file.type.replace('image/', ''), base64String: btoa(bytes.join('')), saved: false };
  };
}
const camera = new Camera();

class FileViewer extends WebPlugin implements Pick<FileViewerPlugin, 'openDocumentFromLocalPath'> {
  openDocumentFromLocalPath: FileViewerPlugin['openDocumentFromLocalPath'] = async ({ path }) => {
    const { data } = await Filesystem.readFile({ path });
    const type = path.endsWith('.pdf') ? 'application/pdf' : '';
    // The file's content can come as base64 text or as a Blob. Only text needs decoding and gets
    // the type from above; a Blob is used as it is.
    const href = URL.createObjectURL(typeof data === 'string' ? new Blob([bytesOf(data)], { type }) : data);
    element('a', { href, target: '_blank', rel: 'noopener' }).click();
  };
}
const fileViewer = new FileViewer();

export { camera as Camera, fileViewer as FileViewer };
