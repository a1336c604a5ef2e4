/*
 * Passes the phone's keyboard events on to a handler. The event's name picks the payload type
 * through a cast, so nothing checks the payload at run time.
 */
import { Device, type Off } from '../device';

interface KeyboardEvents {
  keyboardWillShow: { keyboardHeight: number };
  keyboardWillHide: object;
}

export const AddEventListener = <N extends keyof KeyboardEvents>(
  name: N,
  handler: (event: KeyboardEvents[N]) => void,
): Promise<Off> => Device.keyboard.on(name, (event) => handler(event as KeyboardEvents[N]));
