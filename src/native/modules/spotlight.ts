import { waitingPayload } from '../waiting-payload';

const found = waitingPayload<string>('search result');

export const SaveSpotlightPayload = found.save;
export const TakeSpotlightPayload = found.take;
export const ClearSpotlightPayload = found.clear;
