import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { API, HttpFailure } from '../../shared/api/api';
import { pathOf } from '../../shared/core/navigate';
import { AppData } from '../../shared/http/app-data';
import { type Address, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { hasSession, isFullUser } from '../../shared/session/user-session';
import { checkStep, openedWith } from './join-page';

export interface PhoneStart {
  /**
   * Whether the number has to be verified. The service enforces that, this value only hides the button for skipping.
   */
  required: boolean;
  needsHelpFlow: boolean;
}

export class PhoneGuard extends RouteGuard<PhoneStart> {
  override readonly access = 'any';

  async onEnter({ url }: Address): Promise<PhoneStart> {
    const lost_email = pathOf(url) === '/join/lostemail';
    // Signed-in members change their address in the settings.
    if (lost_email && hasSession()) redirectTo('/settings/login?change=email');
    const needsHelpFlow = lost_email || openedWith(inject(Router), inject(Location))['needsHelpFlow'] === true;
    if (!needsHelpFlow && !hasSession()) redirectTo('/join');
    if (!needsHelpFlow && !isFullUser()) await checkStep('phone');
    return { required: await required(), needsHelpFlow };
  }
}

async function required(): Promise<boolean> {
  const known = AppData.group('join:/phone')?.required;
  if (known !== undefined) return known;
  if (!hasSession()) return false;
  try {
    const reply = await API.fetch({ data: { action: 'get-user-info' }, events: false });
    if (reply.error) return false;
    const required = !reply.phoneNumberVerified && reply.phoneNumberVerificationRequired;
    if (reply.phoneNumber) AppData.group('join:/phone', { phone: await readable(reply.phoneNumber), required });
    return required;
  } catch (failure) {
    if (failure instanceof HttpFailure) return false;
    throw failure;
  }
}

/** Decrypts the number. A masked number is treated like none. */
async function readable(phoneNumber: string): Promise<string> {
  const { Encryption } = await import('../../shared/api/encryption');
  let phone = phoneNumber;
  try {
    phone = Encryption.decrypt(phoneNumber);
  } catch {
    // The number wasn't encrypted.
  }
  return phone.includes('*') ? '' : phone;
}
