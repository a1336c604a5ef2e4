import { refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';

on('session_extend', 'self', ({ visit: { session } }) => {
  // Members who stay signed in have a session without an end.
  if (!session?.length || !session.canExtend) refuse('This session can’t be extended.');
  return { expiresIn: session.length, canExtend: session.canExtend };
});
