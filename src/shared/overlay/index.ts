export * from './delete-confirm-ov';
export * from './error-toast';
export * from './modal-dialog';
export * from './modal-popup';
export * from './overlay-content';
export type { DialogOptions } from './open-dialog';
