import { events } from '../core/events';

export const sayNotSaved = (): void =>
  events.emit('$app:error', { content: 'Error saving your changes... Please try again.', generic: false });
