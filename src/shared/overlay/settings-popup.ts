/*
 * Shows the options as radio buttons and keeps the member's selection in a signal of its own until
 * they confirm it. Confirming a different option runs the caller's `Save` first, if there is one,
 * and the dialog closes with the option only if that resolves with true. The running save is also
 * shared through `ChangesUnderWay`, so that it outlives the dialog.
 */
import { Component, inject, linkedSignal, signal } from '@angular/core';
import { navigateTo } from '../core/navigate';
import { pageParts } from '../forms/page-parts';
import { Radio } from '../forms/toggles/radio';
import { ChangesUnderWay, OverlayContent } from './overlay-content';

export interface SettingsPopupData<T> {
  title: string;
  text?: string;
  /** The address of a guide about the choice. */
  guide?: string;
  options: { value: T; name: string; about?: string }[];
  /**
   * Compared by identity: if the values are objects, this must be the same instance as in
   * `options`.
   */
  chosen: T;
  /** Saves another option before the dialog closes. If it resolves with false, the dialog stays open. */
  Save?: (option: T) => Promise<boolean>;
}

/** Chooses one of a few options, each with a short explanation. Returns the confirmed option. */
@Component({
  selector: 'settings-popup',
  imports: [pageParts, Radio],
  template: `
    <div class="qf-dialog">
      <h2>{{ data().title }}</h2>
      @if (data().text) {
        <p class="qf-muted">
          {{ data().text }}
          @if (data().guide; as guide) {
            <button class="qf-link plain" type="button" (click)="LearnMore(guide)">Learn more</button>
          }
        </p>
      }
      <div role="radiogroup" [attr.aria-label]="data().title">
        @for (option of data().options; track option.value) {
          <ng-radio name="option" [value]="option.value" [selected]="chosen()" (selectedChange)="chosen.set($event)">
            <span>
              <span class="qf-name">{{ option.name }}</span>
              <span class="qf-support qf-muted">{{ option.about }}</span>
            </span>
          </ng-radio>
        }
      </div>
      <div class="qf-dialog-actions">
        <button class="qf-button" type="button" [busy]="saving()" (click)="Confirm()">Save</button>
      </div>
    </div>
  `,
  styles: `
    p {
      margin: 8px 0 0;
    }
    [role='radiogroup'] {
      display: grid;
      gap: 10px;
      margin-top: 14px;
    }
    .qf-name,
    .qf-support {
      display: block;
    }
  `,
})
export class SettingsPopup<T> extends OverlayContent<SettingsPopupData<T>, T> {
  /**
   * Starts from the caller's option, can be set by the radios, and starts again if `data` changes.
   */
  protected readonly chosen = linkedSignal(() => this.data().chosen);
  protected readonly saving = signal(false);
  private readonly _under_way = inject(ChangesUnderWay, { optional: true });

  protected LearnMore(guide: string): void {
    this.closeDialog?.();
    navigateTo(guide);
  }

  protected async Confirm(): Promise<void> {
    // A second tap during a save must not start another one.
    if (this.saving()) return;
    const { chosen: before, Save } = this.data();
    const chosen = this.chosen();
    if (Save && chosen !== before) {
      this.saving.set(true);
      // `saved` is the promise that `finally` returns, so the set gets and loses the same one. The
      // callback can name it because it runs only after the assignment.
      const saved = Save(chosen).finally(() => {
        this.saving.set(false);
        this._under_way?.delete(saved);
      });
      this._under_way?.add(saved);
      // After false or a rejection, the dialog stays open with the new selection, and `saving` is
      // already reset for another try.
      if (!(await saved)) return;
    }
    this.closeDialog?.(chosen);
  }
}
