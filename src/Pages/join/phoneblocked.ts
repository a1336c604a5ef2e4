import { Component } from '@angular/core';
import { AppData } from '../../shared/http/app-data';
import { sendPhoneCode } from '../../shared/settings/phone-calls';
import { StartCheck } from '../../shared/settings/start-check';
import { JoinPageWithSession, memberScreen } from './join-page';
import { JoinScreen } from './join-screen';

/** The number has blocked our texts, and receives them again after sending us START. */
@Component({
  selector: 'phone-blocked-page',
  imports: [JoinScreen, StartCheck],
  template: `
    <join-screen [page]="this" heading="Your phone doesn't take our texts" button="">
      <start-check
        [number]="phone"
        [quillfin]="our_phone"
        [retryCall]="Retry"
        (opted_in)="Continue()"
        (edit)="EditNumber()"
      />
    </join-screen>
  `,
})
export class PhoneBlockedPage extends JoinPageWithSession<'phone_send_verify_code'> {
  protected override action = 'phone_send_verify_code' as const;
  protected readonly phone = AppData.group('join:/phone')?.phone ?? '';
  protected readonly our_phone = (this.state['our_phone'] as string | undefined) ?? '';

  constructor() {
    super({});
  }

  protected readonly Retry = async (): Promise<boolean | 'same'> => {
    const sent = await sendPhoneCode(this.phone);
    return sent.error && sent.message === 'USER_OPTED_OUT_OF_SMS' ? 'same' : !sent.error;
  };

  /** The last attempt has sent a code. */
  protected Continue(): void {
    void this._NextScreen('phoneverify', { replaceUrl: true, state: { next: this.state.next } });
  }

  EditNumber(): void {
    void this._NextScreen('phone', { replaceUrl: true, state: { transition: 'back', next: this.state.next } });
  }
}

export const RoutePageModule = memberScreen(PhoneBlockedPage, () => Boolean(AppData.group('join:/phone')?.phone));
