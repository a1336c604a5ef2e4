/*
 * Takes a ZIP code, checks its form and asks for the nearest branch, then shows either that branch
 * or a reason why there is none. The signals carry the state between the search and the template:
 * a problem with the input, the search under way, and the result. Each new search clears the old
 * result first.
 */
import { Component, input, signal } from '@angular/core';
import search from '@phosphor-icons/core/regular/magnifying-glass.svg';
import type { NearbyBranch } from '../../../contract/institutions.ts';
import { pageParts } from '../../shared/forms/page-parts';
import { FindBranch } from './profile-calls';

/**
 * In miles. The message for a branch that is too far has 20 written in its text, so both have to
 * change together.
 */
const farthest = 20;

/** Finds the branch closest to a ZIP code. */
@Component({
  selector: 'branch-search',
  imports: [pageParts],
  template: `
    <form role="search" novalidate (submit)="$event.preventDefault(); Search(zip.value)">
      <field-frame for="branch-zip" label="Which one is near you?" [message]="problem()">
        <input
          #zip
          id="branch-zip"
          type="text"
          inputmode="numeric"
          autocomplete="postal-code"
          maxlength="5"
          placeholder="ZIP code"
          aria-describedby="branch-found"
        />
        <button class="qf-icon-btn" aria-label="Find" [busy]="searching()">
          <qf-icon [src]="search" />
        </button>
      </field-frame>
      <div id="branch-found" role="status">
        @if (branch(); as nearest) {
          <p>
            Nearby {{ username() }} locations:
            <b>{{ nearest.nearby || 'the main office' }}</b>
            <span class="qf-muted"> ({{ nearest.distance }})</span>
          </p>
        } @else if (reason(); as text) {
          <p>{{ text }}</p>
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
  /** Why no branch is shown. */
  protected readonly reason = signal('');

  protected async Search(zip: string): Promise<void> {
    // Ignores a second submit during a search, so two answers can't overwrite each other.
    if (this.searching()) return;
    // Cleared before the check, so that a wrong ZIP code doesn't leave the previous branch on
    // display.
    this.branch.set(null);
    this.reason.set('');
    // Exactly five digits pass, leading zeros included, since the code stays text. '1234' fails.
    this.problem.set(/^\d{5}$/.test(zip) ? '' : 'Please enter the five digits of your ZIP code.');
    if (this.problem()) return;
    this.searching.set(true);
    try {
      const branch = await FindBranch(this.id(), zip);
      // The distance may be the text "in town", which has no number and counts as near.
      const is_near = branch && !(parseFloat(branch.distance) > farthest);
      // A distance of exactly 20 is still shown; 20.1 is not. No branch at all ends in the same
      // message as one too far away.
      this.branch.set(is_near ? branch : null);
      if (!is_near)
        this.reason.set(`We could not find a ${this.username()} location within 20 miles of your zip code.`);
    } catch (failure) {
      this.reason.set((failure as Error).message);
    } finally {
      // Runs after a failure too; otherwise the check at the top would block every later search.
      this.searching.set(false);
    }
  }
}
