import { Device } from '.';

/** After a test that put its own operations in place of the phone's. */
export function resetDevice(): void {
  for (const group of Object.values(Device))
    for (const name of Object.keys(group as object)) Reflect.deleteProperty(group as object, name);
}
