import { scoreBand } from '../../contract/score.ts';
import type { JoinAddress } from '../../contract/joining.ts';
import { isDay } from '../../contract/days.ts';
import type { ReportAddress } from '../../contract/report.ts';
import { encipher } from '../../contract/cipher.ts';
import { keepAvatar } from '../people/avatars.ts';
import { now } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { ageOn, setExpenses, setIncome, setOwnsHome } from '../figures/household.ts';
import { plannedRetirement } from '../seed/quillmark.ts';
import { complete } from '../people/members.ts';
import { wrongUserName } from '../people/public-info.ts';
import { on } from '../calls/registry.ts';
import type { Member } from '../state.ts';
import { bureauAnswer, checkApartment } from './joining-bureau.ts';
import { isWaitReason } from '../people/waiting.ts';
import { goOn, joining, letJoinLater } from './joining.ts';

const self = { by: 'self', plan: 'basic' } as const;

/** Refuses a field of a step. The app lists the message above the form. */
const wrong = (parameterName: string, message: string): never =>
  refuse('validation error', { errors: [{ parameterName, message }] });

/** How to spell letters that aren't just a plain one with an accent. */
const spelled: Record<string, string> = { æ: 'ae', đ: 'd', ı: 'i', ł: 'l', ø: 'o', œ: 'oe', ß: 'ss', þ: 'th', ð: 'd' };

function setName(member: Member, firstName: string, lastName: string): void {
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

on(
  'join-name',
  ({ self, data }) => {
    setName(self, data.first_name, data.last_name);
    return goOn(self, 'name', 'address');
  },
  joining('name'),
);

/** Splits an address into the parts that the credit bureau uses: "12 Elm St" has a number, a name and a type. */
function addressOf({ street, aptno = '', city, state, zip }: JoinAddress): ReportAddress {
  const [, houseNumber = '', streetName = street, streetType = ''] =
    /^(\d\S*) (.+?)(?: ([A-Za-z]+)\.?)?$/.exec(street.trim().replace(/\s+/g, ' ')) ?? [];
  return { houseNumber, direction: '', streetName, streetType, unit: aptno, city, stateCode: state, postalCode: zip };
}

on(
  'join-address',
  ({ self, data }) => {
    if (!/^\d{5}$/.test(data.zip)) wrong('Zip code', 'Please enter your 5 digit zip code');
    checkApartment(data);
    self.report.userData.addresses = [addressOf(data)];
    return goOn(self, 'address', 'birthday');
  },
  joining('address'),
);

on(
  'join-birthday',
  ({ self, data: { birthday } }) => {
    if (!isDay(birthday.replace(/^(..)(..)(....)$/, '$3-$1-$2'))) wrong('Birthday', 'This date doesn’t exist.');
    if ((ageOn(now(), birthday) ?? 0) < 18) wrong('Birthday', 'You have to be 18 or older to join.');
    self.birthday = birthday;
    return goOn(self, 'birthday', 'phone');
  },
  joining('birthday'),
);

on(
  'join-income',
  ({ self, data: { income } }) => {
    setIncome(self, income);
    return goOn(self, 'income', bureauAnswer(self) === 'questions' ? 'ccu' : 'addtld');
  },
  joining('income'),
);

on(
  'get-join-details',
  ({ self, visit }) => ({
    phoneNumber: encipher(visit.fieldKey, self.phone.number),
    isStudent: false,
    hasMortgage: false,
    score: bureauAnswer(self) === 'thin file' ? null : 742,
    standing: bureauAnswer(self) === 'thin file' ? 'Thinfile' : scoreBand(742),
    card: { name: 'Harbor Rewards Card', dateOpened: '2021-10-04', creditLimit: 6_000, currentBalance: 1_118.4 },
  }),
  joining('ccu'),
);

on('join-ccu', ({ self }) => goOn(self, 'ccu', 'addtld'), joining('ccu'));

on(
  'join-addtld',
  ({ self, data: { monthly_expenses, savings, retire } }) => {
    if (monthly_expenses) setExpenses(self, monthly_expenses);
    if (savings) self.savings = savings;
    if (retire) self.quillmark.retirementInfo = plannedRetirement(retire);
    const answer = bureauAnswer(self);
    if (answer === 'no_vantage_score') refuse(answer);
    if (isWaitReason(answer)) letJoinLater(self, answer);
    else if (answer === 'revalidate' || answer === 'incorrect') self.registrationStatus = answer;
    else complete(self);
    if (answer === 'thin file') self.scores = [];
    return { full_user: self.signon.full, group_id: self.signon.groupId };
  },
  joining('addtld'),
);

on(
  'update_house_rent',
  ({ self, data: { OwnHome, MonthlyRent = null } }) => {
    setOwnsHome(self, OwnHome);
    self.monthlyRent = OwnHome ? null : MonthlyRent;
    return {};
  },
  self,
);

on('get_card_universe', () => ({ cards: [{ id: 75 }, { id: 2313 }] }), self);

on(
  'save_avatar',
  ({ self, data }) => {
    const profile_pic = keepAvatar(self.signon.id, data.image) ?? refuse('no picture');
    self.signon.pp = profile_pic;
    return { profile_pic };
  },
  self,
);

on(
  'update-name',
  ({ self, data }) => {
    const wrong = data.user_name && wrongUserName(data.user_name, self);
    if (wrong) refuse(wrong);
    if (data.user_name) self.signon.un = data.user_name;
    setName(self, data.first_name, data.last_name);
    return { user_name: self.signon.un };
  },
  self,
);
