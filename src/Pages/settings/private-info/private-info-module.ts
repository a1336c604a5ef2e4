/*
 * Loads, edits and saves a member's private details. The guard's `onEnter` gathers the data,
 * `ParseInitialData` flattens it into one draft, and picker input reaches that draft through
 * `ValueChanged`. Saving splits the changes again: first the details, names and opt-out, then the
 * answers that belong to the Quillmark record. The phone number lives in a signal of its own and
 * changes through a verification dialog, not through the draft.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import type { Profile } from '../../../../contract/profile.ts';
import type { QuillmarkRecord } from '../../../../contract/quillmark.ts';
import type { ReportAddress } from '../../../../contract/report.ts';
import type { DrivingIncident, NotificationSettings, PrivateInfo } from '../../../../contract/settings.ts';
import { API } from '../../../shared/api/api';
import type { Once } from '../../../shared/change/change';
import { draft } from '../../../shared/change/draft';
import { Cookies } from '../../../shared/core/cookies';
import { accepted } from '../../../shared/data/data-module';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { GetQuillmark, UpdateInfo } from '../../../shared/data/quillmark-data';
import { pageParts } from '../../../shared/forms/page-parts';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { Toast } from '../../../shared/overlay/toast';
import { followFragment } from '../../../shared/page/follow-fragment';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { decrypted } from '../../../shared/settings/decrypted';
import { SettingsPage } from '../../../shared/settings/settings-page';
import { notSaved } from '../../../shared/settings/not-saved';
import { tooltip_verif_two } from '../../../shared/settings/texts';
import type { TwoStepsData, TwoStepsResult } from '../../../shared/settings/two-steps-verification';
import { SettingsHead } from '../../../shared/settings/settings-head';
import { changedFields } from '../../../shared/util/diff';
import { IncidentList } from './incident-list';
import { completion, isPicked, labelOf, maskedPhone, nameProblem, options, type Picked, tidied } from './options';

interface PrivateData {
  profile: Profile;
  private: PrivateInfo;
  report: { addresses: ReportAddress[] };
  qmdata: QuillmarkRecord;
  notifications: NotificationSettings | null;
}

/** Answers that the score also uses. */
interface Answers {
  militaryAffiliated: boolean;
  financialNeed: string;
  /**
   * Holds the picker's label, while the Quillmark record has true, false or null for it. The same
   * goes for `ownHome`.
   */
  checkingAccount?: string;
  ownHome?: string;
}

interface PrivateSettings extends PrivateInfo, Answers {
  firstname: string;
  lastname: string;
  /** Stored in a cookie, and saved separately. */
  OptOut: boolean;
}

class SettPrivateInfoGuard extends RouteGuard<PrivateData> {
  override readonly own_account_only = true;

  /**
   * The requests run side by side, and a failure of any of the first four fails the whole load. A
   * rejected request for the notification settings becomes null instead, so the page can open
   * without them.
   */
  async onEnter(): Promise<PrivateData> {
    const [profile, info, report, qmdata, notifications] = await Promise.all([
      ProfileFetch(true),
      API.fetchV2({ action: 'settings/GetPrivateInfo' }).then(accepted),
      API.fetchV2({ action: 'report/GetCustomerCreditReportAddresses' }).then(accepted),
      GetQuillmark(true),
      API.fetch({ data: { action: 'get-user-notifications' }, events: false }).then(accepted, () => null),
    ]);
    return { profile, private: info, report, qmdata, notifications };
  }
}

/** What the two options of a question stand for. */
const yesNo = [true, false] as const;
/**
 * Depends on the question listing its yes label first. For `ownHome`, false is at index 1 and
 * gives 'Rent'; null matches neither option and gives an empty text.
 */
const answerOf = ({ labels }: { labels: readonly string[] }, answer: boolean | null): string =>
  labels[yesNo.findIndex((option) => option === answer)] ?? '';

/** Personal details other than those for signing in. */
@Component({
  selector: 'settings-private-info',
  imports: [IncidentList, pageParts, SettingsHead],
  templateUrl: 'private-info.html',
  styleUrl: 'private-info.scss',
})
export class SettingsPrivateInfo extends SettingsPage<PrivateData, PrivateSettings> {
  protected readonly options = options;
  protected readonly whole = { decimalPlaces: 0 };
  protected readonly names = [
    { key: 'firstname', label: 'Legal first name', autocomplete: 'given-name' },
    { key: 'lastname', label: 'Legal last name', autocomplete: 'family-name' },
  ] as const;
  protected readonly tooltip_verif_two = tooltip_verif_two;
  /**
   * TICKET and ACCIDENT are also the values of `incidentType` in the shared `incidents` list.
   * Losses have a list of their own and carry no such mark.
   */
  protected readonly kinds = {
    TICKET: ['Speeding', 'Red light or stop sign', 'Using a phone', 'Something else'],
    ACCIDENT: ['At fault', 'Not at fault'],
    loss: ['Theft', 'Vandalism', 'Weather', 'Fire', 'Something else'],
  };

  protected readonly settings = draft({
    start: () => this.ParseInitialData(this.data()),
    // The names of full members come from the credit bureau.
    check: ({ firstname, lastname }) =>
      this.is_full_user() ? {} : { firstname: nameProblem(firstname), lastname: nameProblem(lastname) },
    send: async (typed, once): Promise<void> => {
      // Both sides are tidied before they are compared, so that an entry added but left empty, or
      // a month held as '3' instead of 3, isn't a change by itself.
      const changes = changedFields(tidied(this.settings.before()), tidied(typed));
      // Takes out the fields that need separate treatment; what remains in `record` goes along
      // with the names.
      const { OptOut, militaryAffiliated, financialNeed, checkingAccount, ownHome, ...record } = changes;
      const { firstname, lastname } = typed;
      // If either name changed, both are sent, taken from the typed values because `changes` may
      // hold just one. Otherwise this is false, and spreading false adds nothing.
      const names = ('firstname' in changes || 'lastname' in changes) && { firstname, lastname };
      // The two saves run in sequence: if this one fails, the second isn't started. Both get the
      // same `once`.
      await this.UpdateName({ ...record, ...names }, OptOut, once);
      await this._UpdateQmData({ militaryAffiliated, financialNeed, checkingAccount, ownHome }, once);
    },
    says: () => ['your private information', 'was saved'],
    reason: () => notSaved,
  });

  /**
   * The phone number in the profile. It is separate from the other settings, so that changing it doesn't affect unsaved
   * input.
   */
  protected readonly phone = linkedSignal(() => this.FetchProfile(this.data().profile));
  /**
   * A number marked invalid is shown in full, so that the member can see what is wrong with it.
   */
  protected readonly phone_number = computed(() => {
    const { number, invalid } = this.phone();
    return invalid ? number : maskedPhone(number);
  });
  /**
   * Reads the draft, so the percentage moves with unsaved input too.
   */
  protected readonly progress = computed(() => completion(this.settings()));
  protected readonly tickets = computed(() => this._Incidents('TICKET'));
  protected readonly accidents = computed(() => this._Incidents('ACCIDENT'));
  /**
   * Missing parts are dropped before joining, so house number 12, no direction, 'Oak' and 'Ave'
   * give '12 Oak Ave' without a double space.
   */
  protected readonly addresses = computed(() =>
    this.data().report.addresses.map((address) => ({
      street: [address.houseNumber, address.direction, address.streetName, address.streetType, address.unit]
        .filter(Boolean)
        .join(' '),
      place: `${address.city}, ${address.stateCode} ${address.postalCode}`,
    })),
  );

  private readonly _dialog = dialogHost();
  private readonly _toast = inject(Toast);

  constructor() {
    super();
    followFragment();
  }

  /**
   * The order of the spreads matters: the empty names are fallbacks that `data.private` overrides,
   * and the Quillmark answers override fields of the same name before them.
   */
  protected override ParseInitialData(data: PrivateData): PrivateSettings {
    return {
      firstname: '',
      lastname: '',
      ...data.private,
      ...this.ParseQuillmarkData(data.qmdata),
      OptOut: Cookies.get('optout') === '1',
    };
  }

  /**
   * Turns the yes or no answers into labels, the form in which the pickers show them;
   * `_UpdateQmData` turns them back when saving.
   */
  protected ParseQuillmarkData({
    militaryAffiliated,
    financialNeed,
    checkingAccount,
    ownHome,
  }: QuillmarkRecord): Answers {
    return {
      militaryAffiliated,
      financialNeed: financialNeed ?? '',
      checkingAccount: answerOf(options.checkingAccount, checkingAccount),
      ownHome: answerOf(options.ownHome, ownHome),
    };
  }

  /**
   * An empty number is never reported as unverified, since there is nothing to verify.
   */
  protected FetchProfile({ phoneNumber, phoneNumberVerified, invalidPhoneNumber, smsOptedOut }: Profile) {
    const number = decrypted(phoneNumber);
    return {
      number,
      invalid: invalidPhoneNumber,
      unverified: number !== '' && !phoneNumberVerified,
      opted_out: smsOptedOut,
    };
  }

  /** The label for the stored value. */
  protected Shown(key: Picked): string {
    return labelOf(options[key], this.settings()[key]);
  }

  /** Pickers return a label, which is translated to its stored value. */
  protected override ValueChanged<K extends keyof PrivateSettings>(key: K, value: PrivateSettings[K] | string): void {
    // For a key in `options`, callers must pass the label, not the stored value: "Bachelor's
    // degree" is stored as 'BACHELOR'. Other keys, such as `incidents`, pass through untouched.
    const { labels, values } = isPicked(key) ? options[key] : { labels: [], values: [] };
    // A label without a stored value becomes an empty text, which counts as unanswered.
    const stored = isPicked(key) ? (this.GetOptionValue<unknown>(labels, values, String(value)) ?? '') : value;
    super.ValueChanged(key, stored as PrivateSettings[K]);
  }

  /**
   * New entries start out blank and are dropped by `tidied` on saving if they stay so. Tickets and
   * accidents need their `incidentType` from the start, or neither of the two lists would show
   * them.
   */
  protected AddDrivingIncidentLoss(kind: 'TICKET' | 'ACCIDENT' | 'loss'): void {
    const { incidents, losses } = this.settings();
    if (kind === 'loss') this.ValueChanged('losses', [...losses, {}]);
    else this.ValueChanged('incidents', [...incidents, { incidentType: kind }]);
  }

  /**
   * The list component knows only one kind, so the other kind has to be put back here. With ticket
   * T1, accident A1 and ticket T2, removing T2 stores A1, T1: the order within a kind is kept, the
   * order between kinds isn't.
   */
  protected IncidentsChanged(kind: 'TICKET' | 'ACCIDENT', changed: DrivingIncident[]): void {
    const others = this.settings().incidents.filter(({ incidentType }) => incidentType !== kind);
    this.ValueChanged('incidents', [...others, ...changed]);
  }

  private _Incidents(kind: 'TICKET' | 'ACCIDENT'): DrivingIncident[] {
    return this.settings().incidents.filter(({ incidentType }) => incidentType === kind);
  }

  protected EditStepTwo(): Promise<void> {
    return this._Verify({ failed: () => undefined });
  }

  /**
   * Opting in again needs a complete number of 7 to 15 digits, the same test as in `maskedPhone`.
   * Without one, the member is asked to edit the number first.
   */
  protected OpenOptInOverlay(): Promise<void> {
    return /^\d{7,15}$/.test(this.phone().number) ? this._Verify({ optedout: true }) : this.EditStepTwo();
  }

  /**
   * The dialog's code is imported when it is first needed, which keeps it out of the initial load
   * of the page.
   */
  private async _Verify(how: TwoStepsData): Promise<void> {
    const { TwoStepsVerification } = await import('../../../shared/settings/two-steps-verification');
    const phone = { number: this.phone().number, code: '' };
    // `how` is spread last, so a caller can override the defaults before it.
    const data: TwoStepsData = { phone, confirm: false, noremove: true, type: 'settings', ...how };
    this._onTwoStepClose(await this._dialog.Ask(TwoStepsVerification, data, { withclose: true }));
  }

  /**
   * Null means that the dialog gave no result, and the phone stays as it was.
   */
  private _onTwoStepClose(result: TwoStepsResult | null): void {
    if (!result) return;
    const number = result.phone.trim();
    // A new number clears `invalid` but not `unverified`, which waits for the result flags below.
    // An empty number leaves the old one in place.
    if (number) this.phone.update((phone) => ({ ...phone, number, invalid: false }));
    if (result.updated || result.opted_in)
      this.phone.update((phone) => ({ ...phone, invalid: false, unverified: false, opted_out: false }));
  }

  protected ValidateInputs(): boolean {
    return this.settings.check();
  }

  /**
   * If sending doesn't succeed, the method stops before the reload, and the typed input stays in
   * the draft. The message waits for `DataRetry`.
   */
  protected async SavePrivateInfo(): Promise<void> {
    if (!(await this.settings.send())) return;
    await this.DataRetry();
    void this._toast.Show('Your changes were saved.');
  }

  /** Saves the answers that the score uses. Answers that aren't among the options are left out. */
  private async _UpdateQmData({ checkingAccount, ownHome, ...update }: Partial<Answers>, once: Once): Promise<void> {
    // Reverses `answerOf`: 'Rent' is at index 1 and gives false. An unchanged or unknown answer
    // has index -1 and gives undefined.
    const yes = (key: 'checkingAccount' | 'ownHome', answer = ''): boolean | undefined =>
      yesNo[options[key].labels.indexOf(answer)];
    const answers = {
      ...update,
      checkingAccount: yes('checkingAccount', checkingAccount),
      ownHome: yes('ownHome', ownHome),
    };
    // Compares with undefined rather than testing for truth, because false and an empty text are
    // real answers. Without any changed answer, no request is made.
    if (Object.values(answers).some((answer) => answer !== undefined)) await UpdateInfo(answers, once);
  }
}

export const RoutePageModule = pageRoutes(SettingsPrivateInfo, SettPrivateInfoGuard);
