import { DeleteConfirmOv } from './delete-confirm-ov';
import type { ngModalDialog } from './modal-dialog';

/** Provided by forms. Links inside them that lead to another page ask first whether the member may lose their input. */
export abstract class Unsaved {
  /** Returns false if the member wants to stay. */
  abstract MayLeave(): Promise<boolean>;
}

export const askToDiscard = async (host: ngModalDialog): Promise<boolean> =>
  (await host.Ask(
    DeleteConfirmOv,
    {
      title: 'Discard your changes?',
      content: "You haven't saved them yet.",
      deleteBtnText: 'Discard',
      keepBtnText: 'Keep editing',
    },
    { withclose: false },
  )) === true;
