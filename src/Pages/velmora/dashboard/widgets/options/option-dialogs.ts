/*
 * Opens the dialog that belongs to an id from the card's menu. Ids in the table lead to a
 * component that is imported on demand and receives the widget service as its data. Account types
 * and removal take their own paths, and removal deletes the widget only after the member confirms.
 */
import { Component, input, type Type } from '@angular/core';
import { dialogHost } from '../../../../../shared/overlay/modal-dialog';
import type { OverlayContent } from '../../../../../shared/overlay/overlay-content';
import type { ShownWidget } from '../widget-base';
import type { OptionData } from './option-dialog';

/** Each dialog is loaded when it is first opened. */
const dialogs: Record<string, () => Promise<Type<OverlayContent<OptionData, null>>>> = {
  // The keys are the ids that the menu passes to `Open`. Each import has a literal path, so that a
  // bundler can split the dialogs into separate chunks.
  name: async () => (await import('./name-dialog')).WidgetOptionName,
  size: async () => (await import('./size-dialog')).WidgetOptionSize,
  time: async () => (await import('./time-dialog')).WidgetOptionsTime,
  goal: async () => (await import('./goal-dialog')).WidgetOptionGoal,
  accounts: async () => (await import('./account-dialog')).WidgetOptionAccountRadio,
  category: async () => (await import('./category-dialog')).WidgetOptionCategory,
  graph: async () => (await import('./graph-dialog')).WidgetOptionGraphDisplay,
};

/** The place where the dialogs of a card's menu open. */
@Component({ selector: 'option-dialogs', template: '' })
export class OptionDialogs {
  readonly widget = input.required<ShownWidget>();

  private readonly _dialog = dialogHost();

  async Open(id: string): Promise<void> {
    // Read before the import is awaited, so the dialog gets the service of the card it was opened
    // for, even if the input changes meanwhile.
    const { widgetService } = this.widget();
    if (id === 'hide') return this._Remove();
    if (id === 'accountTypes') return this._AccountTypes();
    // An id without an entry gives undefined, and then nothing opens.
    const dialog = await dialogs[id]?.();
    if (dialog) this._dialog.Open(dialog, { widgetService });
  }

  private async _AccountTypes(): Promise<void> {
    const { WidgetOptionAccountType } = await import('../../../../../shared/investments/widget-option-account-type');
    this._dialog.Open(WidgetOptionAccountType, { widgetService: this.widget().widgetService });
  }

  private async _Remove(): Promise<void> {
    const { DeleteConfirmOv } = await import('../../../../../shared/overlay/delete-confirm-ov');
    // Kept in a constant across the question, so the card named in the title is the one that gets
    // deleted.
    const { widgetService } = this.widget();
    const confirmed = await this._dialog.Ask(DeleteConfirmOv, {
      title: `Remove “${widgetService.GetWidgetName()}”?`,
      content: 'You can add it again at any time.',
      deleteBtnText: 'Remove',
      keepBtnText: 'Keep it',
    });
    if (confirmed) await widgetService.DeleteWidget();
  }
}
