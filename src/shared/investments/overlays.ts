// What opens from a list of holdings comes in one chunk, once somebody wants it.
export { AddholdingOverlay } from './addholding-overlay';
export { CreateHoldingOv } from './create-holding-ov';
export { HoldingAccOv } from './holding-acc-ov';
export { HoldingOv } from './holding-ov';
