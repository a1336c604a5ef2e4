/*
 * Turns a plugin's listener handle into a function that ends the subscription.
 */
import type { PluginListenerHandle } from '@capacitor/core';
import type { Off } from '../device';

export async function off(listening: Promise<PluginListenerHandle>): Promise<Off> {
  const handle = await listening;
  return () => void handle.remove();
}
