import { Device } from './device';

/** If the phone can't tell, no screen reader is assumed. */
export const HasVoiceOver = (): Promise<boolean> => Device.reader.running().catch(() => false);

export async function Speak(text: string): Promise<void> {
  if (await HasVoiceOver()) await Device.reader.speak(text);
}

export const UpdateScreenTitle = (title: string): void => void (document.title = title);
