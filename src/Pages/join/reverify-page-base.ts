import { Directive } from '@angular/core';
import type { IdentityData } from '../../../contract/joining.ts';
import { captureMessage } from '../../shared/core/report';
import { AppData } from '../../shared/http/app-data';
import type { HttpAnswer } from '../../shared/http/http-module';
import { AppError } from '../../shared/join/join-module';
import { emptyIdentity, identityParams, type IdentityInput, validateAddress } from './identity';
import { JoinPageWithSession } from './join-page';

declare global {
  interface Window {
    /** Set by the credit bureau's own script, if that is loaded. */
    bureauDeviceMark?: () => string;
  }
}

/** The parts of an answer that may be reported. The rest can contain security questions with their key. */
interface ReportedAnswer {
  message?: string;
  http_code?: number;
}

/** The base of the screens on which members enter their personal details again. */
@Directive()
export abstract class ReverifyPageBase extends JoinPageWithSession<'join-reverify' | 'join-revalidate', IdentityInput> {
  /** The member has confirmed the SSN or the apartment number, although it didn't look valid. */
  protected ss_error_bypass = false;
  protected addr_bypass = false;

  constructor() {
    // The member looks for the mistake in what they have typed on the earlier screens.
    const typed = AppData.group('join:/typed');
    super({ ...emptyIdentity, ...typed?.['/join/name'], ...typed?.['/join/address'] });
  }

  protected override _GetParams(): IdentityData {
    const params = identityParams(
      this.input(),
      { ss_error_bypass: this.ss_error_bypass, addr_bypass: this.addr_bypass },
      deviceMark(),
    );
    return this.isTest() ? { ...params, testTuError: this.getTest() } : params;
  }

  protected _ValidateAddres(
    ...[value, field, custom_empty, custom_invalid]: Parameters<typeof validateAddress>
  ): ReturnType<typeof validateAddress> {
    return validateAddress(value, field, custom_empty, custom_invalid);
  }

  protected override _Unexpected(answer: HttpAnswer<ReportedAnswer>): void {
    this._ReportLog(answer, { message: `Registration: ${this.action} was refused` });
  }

  /** Reports an unexpected answer and tells the member that the problem is ours. */
  protected _ReportLog({ data, status, headers }: HttpAnswer<ReportedAnswer>, input: { message: string }): void {
    const rayid = headers.get('CF-Ray') ?? undefined;
    const { http_code, message } = data;
    captureMessage(input.message, { extra: { action: this.action, status, http_code, message, rayid } });
    AppError({ status: -1, data, rayid });
  }
}

function deviceMark(): string {
  try {
    return window.bureauDeviceMark?.() ?? '';
  } catch {
    return '';
  }
}
