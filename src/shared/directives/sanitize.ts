// The shell needs it too, and knows nothing of this room.
export * from '../util/sanitize';
