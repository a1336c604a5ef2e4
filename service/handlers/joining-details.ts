import { scoreBand } from '../../contract/score.ts';
import { encipher } from '../../contract/cipher.ts';
import { keepAvatar } from '../people/avatars.ts';
import { refuse } from '../core/errors.ts';
import { ageOf, incomeOf, keepIncome, setExpenses, setIncome, setOwnsHome } from '../figures/household.ts';
import { plannedRetirement } from '../seed/quillmark.ts';
import { setAddress, setBirthday, setName } from '../people/personal-details.ts';
import { wrongUserName } from '../people/public-info.ts';
import { on } from '../calls/registry.ts';
import { askBureau, bureauAnswer } from './joining-bureau.ts';
import type { Member } from '../state.ts';
import { goOn, joining } from './joining.ts';

const self = { by: 'self', plan: 'basic' } as const;

on(
  'join-name',
  ({ self, data }) => {
    setName(self, data.first_name, data.last_name);
    return goOn(self, 'name', 'address');
  },
  joining('name'),
);

on(
  'join-address',
  ({ self, data }) => {
    setAddress(self, data);
    return goOn(self, 'address', 'birthday');
  },
  joining('address'),
);

on(
  'join-birthday',
  ({ self, data: { birthday } }) => {
    setBirthday(self, birthday);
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

/** Stores when the member wants to retire. The other questions about retirement follow later. */
function planRetirement(member: Member, age: number): void {
  const income = incomeOf(member);
  member.quillmark.retirementInfo = { ...plannedRetirement(age), retired: ageOf(member) >= age };
  member.reopened = ['incomeAndAssetsScore'];
  keepIncome(member, income);
}

on(
  'join-addtld',
  ({ self, data: { monthly_expenses, savings, retire, checking, financial_need } }) => {
    if (monthly_expenses !== undefined) setExpenses(self, monthly_expenses);
    if (savings !== undefined) self.quillmark.savings = savings;
    if (checking !== null) self.quillmark.checkingAccount = checking;
    if (financial_need) self.quillmark.financialNeed = financial_need;
    if (retire) planRetirement(self, retire);
    // Whatever the bureau says, they can now use what works without a credit report.
    self.signon.enhanced = true;
    const answer = askBureau(self);
    if (answer === 'no_vantage_score') refuse(answer);
    return { full_user: self.signon.full, group_id: self.signon.groupId };
  },
  joining('addtld'),
);

on(
  'update_house_rent',
  ({ self, data: { OwnHome, MonthlyRent = null } }) => {
    setOwnsHome(self, OwnHome);
    self.monthlyRent = MonthlyRent;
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
