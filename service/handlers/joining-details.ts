/*
 * Stores what people enter during the sign-up, and lets members change a few of these details
 * later. A step saves its answer and then calls `goOn` with its own name and the next one. The
 * last step, `join-addtld`, has no next one: it saves the remaining answers and asks the bureau
 * for the report.
 */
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
import { goOn } from './joining.ts';

on('join-name', { by: 'joining', step: 'name' }, ({ self, data }) => {
  setName(self, data.first_name, data.last_name);
  return goOn(self, 'name', 'address');
});

on('join-address', { by: 'joining', step: 'address' }, ({ self, data }) => {
  setAddress(self, data);
  return goOn(self, 'address', 'birthday');
});

on('join-birthday', { by: 'joining', step: 'birthday' }, ({ self, data: { birthday } }) => {
  setBirthday(self, birthday);
  return goOn(self, 'birthday', 'phone');
});

on('join-income', { by: 'joining', step: 'income' }, ({ self, data: { income } }) => {
  setIncome(self, income);
  // People with questions from the bureau see the `ccu` step first, and the others go straight to
  // the last questions.
  return goOn(self, 'income', bureauAnswer(self) === 'questions' ? 'ccu' : 'addtld');
});

on('get-join-details', { by: 'joining', step: 'ccu' }, ({ self, visit }) => ({
  phoneNumber: encipher(visit.fieldKey, self.phone.number),
  isStudent: false,
  hasMortgage: false,
  score: bureauAnswer(self) === 'thin file' ? null : 742,
  standing: bureauAnswer(self) === 'thin file' ? 'Thinfile' : scoreBand(742),
  card: { name: 'Harbor Rewards Card', dateOpened: '2021-10-04', creditLimit: 6_000, currentBalance: 1_118.4 },
}));

on('join-ccu', { by: 'joining', step: 'ccu' }, ({ self }) => goOn(self, 'ccu', 'addtld'));

/** Stores when the member wants to retire. The other questions about retirement follow later. */
function planRetirement(member: Member, age: number): void {
  // The income is read before the retirement details change and handed back afterwards, so that
  // people who are retired already keep what they entered. At 38, a planned age of 38 counts as
  // retired and 65 doesn't.
  const income = incomeOf(member);
  member.quillmark.retirementInfo = { ...plannedRetirement(age), retired: ageOf(member) >= age };
  member.reopened = ['incomeAndAssetsScore'];
  keepIncome(member, income);
}

on(
  'join-addtld',
  { by: 'joining', step: 'addtld' },
  ({ self, data: { monthly_expenses, savings, retire, checking, financial_need } }) => {
    // These checks tell a missing answer from a real one: expenses or savings of 0 are stored, and
    // so is false for having no checking account.
    if (monthly_expenses !== undefined) setExpenses(self, monthly_expenses);
    if (savings !== undefined) self.quillmark.savings = savings;
    if (checking !== null) self.quillmark.checkingAccount = checking;
    if (financial_need) self.quillmark.financialNeed = financial_need;
    if (retire) planRetirement(self, retire);
    // Whatever the bureau says, they can now use what works without a credit report.
    self.signon.enhanced = true;
    // The bureau is asked after the answers are stored, since this can complete the sign-up.
    const answer = askBureau(self);
    // Other problems don't refuse the call; `full_user` shows whether the sign-up is complete. The
    // answers stay stored even after this refusal, so they needn't be entered again.
    if (answer === 'no_vantage_score') refuse(answer);
    return { full_user: self.signon.full, group_id: self.signon.groupId };
  },
);

on('update_house_rent', 'self', ({ self, data: { OwnHome, MonthlyRent = null } }) => {
  setOwnsHome(self, OwnHome);
  // A call without a rent clears the stored one.
  self.monthlyRent = MonthlyRent;
});

on('get_card_universe', 'self', () => ({ cards: [{ id: 75 }, { id: 2313 }] }));

on('save_avatar', 'self', ({ self, data }) => {
  const profile_pic = keepAvatar(self.signon.id, data.image) ?? refuse('no picture');
  self.signon.pp = profile_pic;
  return { profile_pic };
});

on('update-name', 'self', ({ self, data }) => {
  // The user name is checked before anything is stored. Without one, the current name stays.
  const wrong = data.user_name && wrongUserName(data.user_name, self);
  if (wrong) refuse(wrong);
  if (data.user_name) self.signon.un = data.user_name;
  setName(self, data.first_name, data.last_name);
  return { user_name: self.signon.un };
});
