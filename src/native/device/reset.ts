import { Device } from '.';

/** Removes the operations with which a test replaced the phone's own. */
export function resetDevice(): void {
  for (const group of Object.values(Device))
    for (const name of Object.keys(group as object)) Reflect.deleteProperty(group as object, name);
}
