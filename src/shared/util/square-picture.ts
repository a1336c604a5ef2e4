const most = 512;

interface Size {
  width: number;
  height: number;
}

/** A part of a picture, in its own pixels. */
export interface Square {
  left: number;
  top: number;
  side: number;
}

/** The square around a point, moved as far as it has to be to lie within the picture. */
export function squareAround({ width, height }: Size, zoom = 1, x = width / 2, y = height / 2): Square {
  const side = Math.min(width, height) / zoom;
  const start = (center: number, length: number): number => Math.min(Math.max(center - side / 2, 0), length - side);
  return { left: start(x, width), top: start(y, height), side };
}

/** Small enough to send, as a data URL. */
export function drawSquare(picture: CanvasImageSource, { left, top, side }: Square): string {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = Math.min(Math.round(side), most);
  const context = canvas.getContext('2d');
  if (context) {
    // What is transparent would become black.
    context.fillStyle = 'white';
    context.fillRect(0, 0, canvas.width, canvas.height);
    context.drawImage(picture, left, top, side, side, 0, 0, canvas.width, canvas.height);
  }
  return canvas.toDataURL('image/jpeg', 0.85);
}

/** The middle of a picture. Rejects for what is no picture. */
export async function squarePicture(file: Blob): Promise<string> {
  const picture = await createImageBitmap(file);
  const square = drawSquare(picture, squareAround(picture));
  picture.close();
  return square;
}
