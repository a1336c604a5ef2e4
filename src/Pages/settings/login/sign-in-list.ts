import { Component, type OnInit, signal } from '@angular/core';
import { API, HttpFailure } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { Icon } from '../../../shared/display/icon';
import { ToolTipComponent } from '../../../shared/display/tool-tip';
import { type SignInEntry, signInEntry } from './sign-in-entry';

const location_tip =
  'The location shown here is just an estimate based on the IP address used to log in to Quillfin. When using a mobile network, the precision decreases further.';

/** The latest sign-ins to the account, with device and location. */
@Component({
  selector: 'sign-in-list',
  imports: [Icon, ToolTipComponent],
  template: `
    @if (failed()) {
      <p class="qf-support" role="alert">
        Oops, there was a problem retrieving data.
        <button class="qf-link" type="button" (click)="Load()">Retry</button>
      </p>
    } @else if (entries(); as list) {
      <ul>
        @for (entry of list; track $index) {
          <li>
            <span class="qf-tile"><qf-icon [src]="entry.icon" /></span>
            <div class="texts">
              <div class="first">
                <span class="qf-name">
                  {{ entry.type }}
                  @if (entry.current) {
                    <span class="qf-tag good">Current</span>
                  }
                </span>
                <span class="qf-support qf-muted time">{{ entry.time }}</span>
              </div>
              <div class="qf-support qf-muted">{{ entry.browser }}</div>
              <div class="qf-support qf-muted">
                {{ entry.location }}
                @if (entry.tip) {
                  <tool-tip label="About the location" [popupcontent]="tip" />
                }
              </div>
              <div class="qf-support qf-muted">IP Address: {{ entry.ip }}</div>
            </div>
          </li>
        } @empty {
          <li class="qf-muted">No sign-ins yet</li>
        }
      </ul>
    } @else {
      <p class="cdk-visually-hidden" role="status">Loading</p>
      <ul class="dummy" aria-hidden="true">
        <li>
          <span class="qf-tile"></span>
          <div class="texts">
            <div class="first">
              <span class="qf-name">Dummy 4</span>
              <span class="qf-support time">15 hrs. ago</span>
            </div>
            <div class="qf-support">Dummy Text Long</div>
            <div class="qf-support">Dummy Street</div>
            <div class="qf-support">IP Address: 000.000.000.00</div>
          </div>
        </li>
      </ul>
    }
  `,
  styles: `
    ul {
      margin: 0;
      padding: 0;
      list-style: none;
    }
    li {
      display: flex;
      gap: 12px;
      padding: 14px 0;
    }
    li + li {
      border-top: 1px solid var(--qf-line);
    }
    .texts {
      flex: 1;
      min-width: 0;
      overflow-wrap: anywhere;
    }
    .first {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      gap: 0 12px;
    }
    .time {
      flex: none;
    }
    tool-tip {
      margin-left: 4px;
    }
    .dummy {
      filter: blur(5px);
      user-select: none;
    }
    p {
      margin: 0;
    }
  `,
})
export class SignInList implements OnInit {
  protected readonly tip = location_tip;
  protected readonly entries = signal<SignInEntry[] | null>(null);
  protected readonly failed = signal(false);

  ngOnInit(): void {
    void this.Load();
  }

  protected async Load(): Promise<void> {
    this.failed.set(false);
    try {
      const answer = accepted(await API.fetch({ data: { action: 'get_sign_in_device' }, retry: 1, events: false }));
      this.entries.set(answer.events.map((record) => signInEntry(record, Date.now())));
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(true);
    }
  }
}
