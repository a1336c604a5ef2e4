import type { JoinAddress } from '../../contract/joining.ts';
import { isDay } from '../../contract/days.ts';
import type { ReportAddress } from '../../contract/report.ts';
import { now } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { ageOn } from '../figures/household.ts';
import type { Member } from '../state.ts';
import { wrongUserName } from './public-info.ts';

/**
 * The details by which the credit bureau finds a member, and by which members prove who they are. They are entered in
 * single steps, and all at once if they have to be corrected.
 */

/** Refuses a field of a step. The app lists the message above the form. */
export const refuseField = (parameterName: string, message: string): never =>
  refuse('validation error', { errors: [{ parameterName, message }] });

/** How to spell letters that aren't just a plain one with an accent. */
const spelled: Record<string, string> = { æ: 'ae', đ: 'd', ı: 'i', ł: 'l', ø: 'o', œ: 'oe', ß: 'ss', þ: 'th', ð: 'd' };

export function setName(member: Member, firstName: string, lastName: string): void {
  const { signon } = member;
  // Separates accents from their letters, so that only the accents are left out.
  const un = `${firstName}.${lastName}`
    .normalize('NFD')
    .toLowerCase()
    .replace(/[^\w.]/g, (letter) => spelled[letter] ?? '');
  Object.assign(member, { firstName, lastName });
  // If another member has the same user name, the member's id is added to it.
  signon.un ||= wrongUserName(un, member) ? un + signon.id : un;
}

export function setBirthday(member: Member, birthday: string): void {
  if (!isDay(birthday.replace(/^(..)(..)(....)$/, '$3-$1-$2'))) refuseField('Birthday', 'This date doesn’t exist.');
  if ((ageOn(now(), birthday) ?? 0) < 18) refuseField('Birthday', 'You have to be 18 or older to join.');
  member.birthday = birthday;
}

/** An apartment number, as in "4B", "4-B" and "Unit 12". Members can insist on another one. */
const apartment = /^((apt|apartment|unit|suite|ste)\b\.? *)?(# *)?\w{1,4}(-\w{1,3})?$/i;

function checkApartment({ aptno, addrbypass }: JoinAddress): void {
  if (aptno && !addrbypass && !apartment.test(aptno.trim())) refuse('invalid apartment');
}

/** Corrected addresses come in capitals. */
const withoutCapitals = (text: string): string =>
  text === text.toUpperCase()
    ? text.toLowerCase().replace(/(?<=^|[\s-])([ns][ew]\b|\p{L})/gu, (letters) => letters.toUpperCase())
    : text;

/** Splits an address into the parts that the credit bureau uses: "12 Elm St" has a number, a name and a type. */
function addressOf({ street: typed, aptno = '', city, state, zip }: JoinAddress): ReportAddress {
  const street = withoutCapitals(typed.trim().replace(/\s+/g, ' '));
  const [, houseNumber = '', streetName = street, streetType = ''] =
    /^(\d\S*) (.+?)(?: ([A-Za-z]+)\.?)?$/.exec(street) ?? [];
  return {
    houseNumber,
    direction: '',
    streetName,
    streetType,
    unit: aptno,
    city: withoutCapitals(city),
    stateCode: state,
    postalCode: zip,
  };
}

export function setAddress(member: Member, address: JoinAddress): void {
  if (!/^\d{5}$/.test(address.zip)) refuseField('Zip code', 'Please enter your 5 digit zip code');
  checkApartment(address);
  member.report.userData.addresses = [addressOf(address)];
}
