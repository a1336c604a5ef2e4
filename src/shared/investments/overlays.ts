// All overlays that open from a list of holdings. They are in one chunk, which loads on demand.
export { AddholdingOverlay } from './addholding-overlay';
export { CreateHoldingOv } from './create-holding-ov';
export { HoldingAccOv } from './holding-acc-ov';
export { HoldingOv } from './holding-ov';
