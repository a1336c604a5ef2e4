const most = 512;

interface Size {
  width: number;
  height: number;
}

/** A part of a picture, in the picture's pixels. */
export interface Square {
  left: number;
  top: number;
  side: number;
}

/** The square around a point, moved just far enough to lie within the picture. */
export function squareAround({ width, height }: Size, zoom = 1, x = width / 2, y = height / 2): Square {
  const side = Math.min(width, height) / zoom;
  const start = (center: number, length: number): number => Math.min(Math.max(center - side / 2, 0), length - side);
  return { left: start(x, width), top: start(y, height), side };
}

/** Scales a part of the picture down, so that it is small enough to send. Returns a data URL. */
export function drawSquare(picture: CanvasImageSource, { left, top, side }: Square): string {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = Math.min(Math.round(side), most);
  const context = canvas.getContext('2d');
  if (context) {
    // Without this, what is drawn on a transparent ground could vanish where the app is dark.
    context.fillStyle = 'white';
    context.fillRect(0, 0, canvas.width, canvas.height);
    context.drawImage(picture, left, top, side, side, 0, 0, canvas.width, canvas.height);
  }
  return canvas.toDataURL('image/png');
}

/** Cuts out the middle of a picture. Rejects if the file isn't a picture. */
export async function squarePicture(file: Blob): Promise<string> {
  const picture = await createImageBitmap(file);
  const square = drawSquare(picture, squareAround(picture));
  picture.close();
  return square;
}
