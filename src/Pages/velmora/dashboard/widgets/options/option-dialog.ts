import { Directive } from '@angular/core';
import type { WidgetSettings } from '../../../../../../contract/dashboard.ts';
import { change } from '../../../../../shared/change/change';
import { OverlayContent } from '../../../../../shared/overlay/overlay-content';
import type { WidgetService } from '../widget-service';

export interface OptionData {
  widgetService: WidgetService;
}

/** The base of dialogs in which members only choose a setting of a card. */
@Directive()
export abstract class OptionDialog extends OverlayContent<OptionData, null> {
  private readonly _change = change({
    send: ({ sett, same_values }: { sett: Partial<WidgetSettings>; same_values: boolean }, once) =>
      this.data().widgetService.SaveWidgetChanges(sett, same_values, once),
    says: () => [`“${this.data().widgetService.GetWidgetName()}”`, 'was changed'],
  });
  protected readonly saving = this._change.busy;
  /** The error after a failed attempt. The dialog stays open and keeps the choice. */
  protected readonly problem = this._change.problem;

  protected async _Store(sett: Partial<WidgetSettings>, same_values = false): Promise<boolean> {
    if (!(await this._change.run({ sett, same_values }))) return false;
    this.closeDialog?.(null);
    return true;
  }
}
