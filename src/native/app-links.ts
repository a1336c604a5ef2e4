import { waitingPayload } from './waiting-payload';

const link = waitingPayload<string>('link');

export const SaveLinksPayload = link.save;
export const TakeLinksPayload = link.take;
export const ClearLinksPayload = link.clear;
