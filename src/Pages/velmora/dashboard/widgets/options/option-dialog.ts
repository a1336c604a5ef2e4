import { Directive, signal } from '@angular/core';
import type { WidgetSettings } from '../../../../../../contract/dashboard.ts';
import { HttpFailure } from '../../../../../shared/api/api';
import { OverlayContent } from '../../../../../shared/overlay/overlay-content';
import type { WidgetService } from '../widget-service';

/** The base of dialogs that change a single setting of a card. */
@Directive()
export abstract class OptionDialog extends OverlayContent<{ widgetService: WidgetService }, null> {
  protected readonly saving = signal(false);
  /** The error after a failed attempt. The dialog stays open and keeps the choice. */
  protected readonly problem = signal('');

  protected async _Store(sett: Partial<WidgetSettings>, same_values = false): Promise<boolean> {
    if (this.saving()) return false;
    this.saving.set(true);
    this.problem.set('');
    try {
      await this.data().widgetService.SaveWidgetChanges(sett, same_values);
      this.closeDialog?.(null);
      return true;
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.problem.set(failure.message);
      return false;
    } finally {
      this.saving.set(false);
    }
  }
}
