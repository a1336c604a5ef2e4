import { Component, input, signal } from '@angular/core';
import search from '@phosphor-icons/core/regular/magnifying-glass.svg';
import type { NearbyBranch } from '../../../contract/institutions.ts';
import { Busy } from '../../shared/directives/busy';
import { Icon } from '../../shared/display/icon';
import { FieldMessage } from '../../shared/forms/field-message';
import { FindBranch } from './profile-calls';

const farthest = 20;

/** Finds the branch closest to a ZIP code. */
@Component({
  selector: 'branch-search',
  imports: [Busy, FieldMessage, Icon],
  template: `
    <form role="search" novalidate (submit)="$event.preventDefault(); Search(zip.value)">
      <label class="qf-label" for="branch-zip">Which one is near you?</label>
      <div class="qf-field" [class.bad]="problem()">
        <input
          #zip
          id="branch-zip"
          type="text"
          inputmode="numeric"
          autocomplete="postal-code"
          maxlength="5"
          placeholder="ZIP code"
          [attr.aria-invalid]="problem() ? true : null"
          aria-describedby="branch-found"
        />
        <button class="qf-icon-btn" aria-label="Find" [busy]="searching()">
          <qf-icon [src]="search" />
        </button>
      </div>
      <div id="branch-found" role="status">
        @if (problem(); as text) {
          <field-message [text]="text" />
        } @else if (branch(); as nearest) {
          <p>
            Nearby {{ username() }} locations:
            <b>{{ nearest.nearby || 'the main office' }}</b>
            <span class="qf-muted"> ({{ nearest.distance }})</span>
          </p>
        } @else if (no_results()) {
          <p>We could not find a {{ username() }} location within 20 miles of your zip code.</p>
        }
      </div>
    </form>
  `,
  styles: `
    :host {
      width: 100%;
      margin-top: 6px;
    }
    p {
      margin: 8px 0 0;
    }
  `,
})
export class BranchSearch {
  readonly id = input.required<string>();
  readonly username = input.required<string>();

  protected readonly search = search;
  protected readonly searching = signal(false);
  protected readonly problem = signal('');
  protected readonly branch = signal<NearbyBranch | null>(null);
  protected readonly no_results = signal(false);

  protected async Search(zip: string): Promise<void> {
    if (this.searching()) return;
    this.branch.set(null);
    this.no_results.set(false);
    this.problem.set(/^\d{5}$/.test(zip) ? '' : 'Please enter the five digits of your ZIP code.');
    if (this.problem()) return;
    this.searching.set(true);
    try {
      const branch = await FindBranch(this.id(), zip);
      // The distance may be the text "in town", which has no number and counts as near.
      const is_near = branch && !(parseFloat(branch.distance) > farthest);
      this.branch.set(is_near ? branch : null);
      this.no_results.set(!is_near);
    } catch (failure) {
      this.problem.set((failure as Error).message);
    } finally {
      this.searching.set(false);
    }
  }
}
