import { Component, computed, signal } from '@angular/core';
import type { JoinDetails } from '../../../contract/joining.ts';
import { API } from '../../shared/api/api';
import { Cookies } from '../../shared/core/cookies';
import { events } from '../../shared/core/events';
import { LocalStorage } from '../../shared/core/stored';
import { ProfileFetch } from '../../shared/data/profile-data';
import { pageParts } from '../../shared/forms/page-parts';
import { AppData } from '../../shared/http/app-data';
import { EndRegistration, RegistrationStatusToScreen } from '../../shared/join/join-module';
import { pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { isFullUser } from '../../shared/session/user-session';
import { parseDollars } from '../../shared/util/money';
import { wait } from '../../shared/util/turns';
import { cardFor, partnerCard, proposesDeposit } from './card-choice';
import { acceptedStep, JoinPageWithSession } from './join-page';
import { JoinScreen } from './join-screen';

class DetailsGuard extends RouteGuard<JoinDetails> {
  async onEnter(): Promise<JoinDetails> {
    if (isFullUser()) redirectTo('/');
    return acceptedStep(await API.fetch({ data: { action: 'get-join-details' }, retry: 1 }));
  }
}

interface Typed {
  checkings: boolean | null;
  deposit: boolean | null;
  owns: boolean | null;
  rent: string;
  expenses: string;
  savings: string;
  retire: string;
  financial_need: string;
}

type Action = 'join-addtld';
type YesNo = 'checkings' | 'deposit' | 'owns';

const one_day = 24 * 3600_000;
/** Milliseconds to wait after the account is complete. Only then can the service list the cards. */
const universe_delay = 1_000;

/** The last questions, one at a time, and the end of signing up. */
@Component({
  selector: 'addtld-page',
  imports: [JoinScreen, pageParts],
  templateUrl: 'addtld.html',
})
export class AddtldPage extends JoinPageWithSession<Action, Typed, JoinDetails> {
  protected override action = 'join-addtld' as const;
  protected readonly questions: Record<YesNo, string> = {
    checkings: 'Do you have a checking account?',
    deposit: 'Would you put down a deposit for a card that builds your credit?',
    owns: 'Do you own your home?',
  };
  protected readonly needs = ['Pay off debt', 'Build credit', 'Save more', 'Lower my bills'];
  protected readonly show_power_tip = signal(false);

  private readonly _testid = Number.parseInt(Cookies.get('testid') ?? '', 10) || 0;
  private readonly _from_cca = Cookies.get('cy_cc-approval') !== undefined;
  private readonly _rent_set = signal(false);
  private readonly _college = AppData.group('join:/addtld')?.college ?? false;

  /**
   * Without a score we don't know the member's standing, so they get the same questions as members with a low score.
   */
  private readonly _is_bad_standing = computed(() => {
    const { score, standing } = this.data();
    return score === null || score < 680 || !standing || standing === 'Thinfile';
  });
  private readonly _ask_owns_home = computed(() => this._is_bad_standing() && !this.data().hasMortgage);
  private readonly _propose_deposit = computed(() => proposesDeposit(this.input().checkings === true, this._testid));

  /** The question that is visible. */
  protected readonly question = computed<YesNo | 'rent' | 'money'>(() => {
    const { checkings, deposit, owns } = this.input();
    if (checkings === null) return 'checkings';
    if (deposit === null && this._propose_deposit()) return 'deposit';
    if (owns === null && this._ask_owns_home()) return 'owns';
    return owns === false && !this._rent_set() ? 'rent' : 'money';
  });

  constructor() {
    super({
      checkings: null,
      deposit: null,
      owns: null,
      rent: '',
      expenses: '',
      savings: '',
      retire: '',
      financial_need: '',
    });
    // The screen before has the same question, and members may have returned to it.
    if (AppData.group('join:/addtld')?.checkings) this.Answer('checkings', true);
  }

  protected Answer(question: YesNo, yes: boolean): void {
    this.input.update((typed) => ({ ...typed, [question]: yes }));
  }

  protected RentSet(): void {
    this._ResetErrors();
    if (parseDollars(this.input().rent) === null) this._SetError('rent', 'Please enter your monthly rent in dollars');
    if (this._ShowErrors()) this._rent_set.set(true);
  }

  /** Goes back to the previous question. */
  override Back(): void {
    const { deposit, owns } = this.input();
    if (this._rent_set()) this._rent_set.set(false);
    else if (owns !== null) this.input.update((typed) => ({ ...typed, owns: null }));
    else if (deposit !== null) this.input.update((typed) => ({ ...typed, deposit: null }));
    else super.Back();
  }

  protected override _ValidateInputs(): void {
    const { expenses, savings, retire } = this.input();
    if (parseDollars(expenses) === null) this._SetError('expenses', 'Please enter your monthly expenses in dollars');
    if (savings && parseDollars(savings) === null) this._SetError('savings', 'Please enter your savings in dollars');
    if (retire && !/^\d{2}$/.test(retire)) this._SetError('retire', 'Please enter an age, such as 67');
  }

  override Submit(): Promise<void> {
    if (this.question() === 'rent') return Promise.resolve(this.RentSet());
    return this.question() === 'money' ? super.Submit() : Promise.resolve();
  }

  protected override _GetParams() {
    const { checkings, deposit, expenses, savings, retire, financial_need } = this.input();
    return {
      monthly_expenses: parseDollars(expenses) ?? undefined,
      savings: parseDollars(savings) ?? undefined,
      financial_need,
      student: this._college,
      checking: checkings,
      ...(deposit !== null && { deposit }),
      retire: Number(retire) || undefined,
    };
  }

  protected override _Refused(message: string): boolean {
    const notices = ['tu_technical_difficulty', 'no_vantage_score', 'requested_score_suppressed'];
    if (!notices.includes(message)) return false;
    void this._NextScreen('notice', { state: { type: message } });
    return true;
  }

  protected override _Accept(): void {
    void (this._ask_owns_home() ? this._UpdateHouseRent() : this._NextStep());
  }

  private async _UpdateHouseRent(): Promise<void> {
    const { owns, rent, checkings } = this.input();
    const data = { OwnHome: owns === true, ...(!owns && { MonthlyRent: parseDollars(rent) ?? 0 }) };
    const action = 'update_house_rent' as const;
    const reply = await this._Busy(
      (once) => API.fetch({ data: { ...data, action }, readheaders: true, ...once }),
      action,
    );
    if (!reply || this._XhrErrorHandler(reply as never)) return;
    if (!this._from_cca) return this._NextStep();
    if (!proposesDeposit(checkings === true, this._testid)) return this.show_power_tip.set(true);
    this.submitting.set(true);
    await wait(universe_delay);
    await this._GetCardUniverse();
  }

  /**
   * Decides which card's offer comes first. Without a list of cards the member isn't eligible, which isn't a failure.
   */
  private async _GetCardUniverse(): Promise<void> {
    const { deposit } = this.input();
    const action = 'get_card_universe' as const;
    const reply = await this._Busy(() => API.fetch({ data: { action }, events: false }), action);
    if (!reply) return;
    if (deposit !== null) {
      const eligible = !reply.error && reply.cards.some(({ id }) => id === partnerCard);
      const card = deposit ? 726 : 2313;
      const score = this.data().score ?? 0;
      // Without the partner's card there is no choice to make: members in a test group see the other card, everyone
      // else no particular one.
      const chosen = eligible ? cardFor(card, score, this._testid, this._from_cca) : this._testid ? card : null;
      if (chosen === null) {
        LocalStorage.remove('cc_id');
        LocalStorage.remove('force_op_cards');
      } else {
        LocalStorage.set('cc_id', [chosen], one_day);
        LocalStorage.set('force_op_cards', true, one_day);
      }
    }
    await this._NextStep();
  }

  /** The member's status after all questions decides how joining ends. */
  protected async _NextStep(): Promise<void> {
    this.submitting.set(true);
    const profile = await ProfileFetch(true).catch(() => null);
    if (!profile) {
      this.submitting.set(false);
      return events.emit('$app:error', { hideX: true });
    }
    const status = profile.registrationStatus.toLowerCase();
    if (status === 'revalidate') return this._NextScreen('revalidate');
    const [, type] = RegistrationStatusToScreen(status)?.split('::') ?? [];
    if (type) return this._NextScreen('notice', { state: { type } });
    EndRegistration();
  }
}

export const RoutePageModule = pageRoutes(AddtldPage, DetailsGuard);
