/*
 * Loads the account's notification settings and saves every change as soon as it is made. The
 * guard gathers six sources into one `Notifications` value, and the page builds a `savedAtOnce`
 * record from it for each group: score settings, community, mail tier, single mails and push
 * topics. Saves pass through `_Keep`, which notes the outcome for `liveStatus`. The score mail
 * exists both as a mail and as a flag in the score settings, so `Save` and `TurnMail` each bring
 * the other side into line. Whether the phone shows notifications is device state, kept apart in
 * `push`.
 */
import { Component, computed, DestroyRef, inject, linkedSignal, signal } from '@angular/core';
import { MatButtonToggleModule } from '@angular/material/button-toggle';
import { type Feature, includes } from '../../../../contract/plan-features.ts';
import {
  type CommunitySettings,
  communityTopics,
  type MailTier,
  mailTiers,
  type OptionalMail,
  type PushSettings,
  type SavingsMail,
  savingsMails,
  type TextTopic,
  textFeatures,
  textTopics,
} from '../../../../contract/notifications.ts';
import type { NotificationSettings } from '../../../../contract/settings.ts';
import { API } from '../../../shared/api/api';
import { savedAtOnce } from '../../../shared/change/saved-at-once';
import { events } from '../../../shared/core/events';
import { accepted } from '../../../shared/data/data-module';
import { pageParts } from '../../../shared/forms/page-parts';
import { ownPlanKey } from '../../../shared/plans/plan-names';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { type Choice, DropDownMultiple } from '../../../shared/forms/dropdown/dropdown-multiple';
import { nativeApp } from '../../../native/native-app';
import { DeleteConfirmOv } from '../../../shared/overlay/delete-confirm-ov';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { Toast } from '../../../shared/overlay/toast';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { PlanOffer } from '../../../shared/premium/plan-offer';
import { getSignOn } from '../../../shared/session/user-session';
import { saveNotifications } from '../../../shared/settings/phone-calls';
import { decrypted } from '../../../shared/settings/decrypted';
import type { TwoStepsData } from '../../../shared/settings/two-steps-verification';
import { SettingsHead } from '../../../shared/settings/settings-head';
import { isNativeApp } from '../../../shared/util/platform';
import { maskedPhone } from '../private-info/options';

/**
 * The chosen tier, and the mails that are turned on or off merged into one list, with `on` telling
 * them apart.
 */
interface Mails {
  tier: MailTier;
  known: (OptionalMail & { on: boolean })[];
}

interface Notifications {
  settings: NotificationSettings;
  community: CommunitySettings;
  mails: Mails;
  push: PushSettings & { on: boolean };
  /** Only digits; empty if there is no number. */
  phone: string;
}

/**
 * Collects what the page needs before it opens, so the component can read `data()` without
 * handling partly loaded settings.
 */
class NotificationsGuard extends RouteGuard<Notifications> {
  override readonly own_account_only = true;

  async onEnter(): Promise<Notifications> {
    // The sources don't depend on each other, so they are loaded in parallel. If one of the
    // requests rejects, entering rejects too; a failed permission check doesn't, because
    // `pushIsOn` turns it into false.
    const [profile, settings, { notif }, { list, on: mails_on = [] }, push, on] = await Promise.all([
      ProfileFetch(),
      API.fetch({ data: { action: 'get-user-notifications' }, retry: 1, silent: true }).then(accepted),
      API.fetch({ data: { action: 'get_notification_rpc' }, retry: 1, silent: true }).then(accepted),
      API.fetch({ data: { action: 'get_unsubscribed_notif' }, retry: 1, silent: true }).then(accepted),
      API.fetchV3({ method: 'GET', action: 'settings/GetUserPushSettings', retry: 1 }).then(accepted),
      pushIsOn(),
    ]);
    // The tier stays 'All' unless the list below contains an entry that names another one.
    const mails: Mails = { tier: 'All', known: mails_on.map((mail) => ({ ...mail, on: true })) };
    // The list mixes two kinds of entries: one that carries the chosen tier, and mails that are
    // turned off. With mail B in `mails_on` and a tier entry plus mail A in `list`, `known`
    // becomes B with `on: true` and A with `on: false`.
    for (const entry of list)
      if ('Tier Selected' in entry) mails.tier = entry['Tier Selected'];
      else mails.known.push({ ...entry, on: false });
    // Without sorting, the mails that are on would come first, and a mail would change its place
    // on the next load after being switched.
    mails.known.sort((a, b) => a.comm_id.localeCompare(b.comm_id));
    // `on` comes after the spread, so the state of this device wins over a field of the same name
    // in the answer.
    return { settings, community: notif, mails, push: { ...push, on }, phone: decrypted(profile.phoneNumber) };
  }
}

/**
 * False outside the app. The native module is imported after that check, so browsers don't load
 * it. An error while asking counts as 'disabled', so the result is a plain yes or no.
 */
async function pushIsOn(): Promise<boolean> {
  if (!isNativeApp()) return false;
  const { HasNotificationPermissions } = await import('../../../native/app-notifications');
  return (await HasNotificationPermissions().catch(() => 'disabled')) === 'active';
}

/**
 * The community keys that `SaveActivity` may set to a boolean. The pattern leaves out keys such as
 * `notification_answers_topics`, whose value is a list.
 */
type Activity = Extract<keyof CommunitySettings, `notification_${'activity' | 'review' | 'starts'}_${string}`>;

/** Mails about a new score are turned on and off together with the score updates. */
const isScoreMail = (mail: OptionalMail): boolean => mail['Event Code'].includes('Alerts_Credit_Score_Update');

/**
 * `Object.entries` widens the keys to string; the cast restores the key union. That holds as long
 * as the record has no keys beyond its type.
 */
const entries = <K extends string, V>(record: Readonly<Record<K, V>>): [K, V][] => Object.entries(record) as [K, V][];

/** The messages after a change of these notifications. */
const about = (kind: 'credit' | 'profile') => ({
  says: [`your ${kind} notifications`, 'were saved'] as const,
  reason: () => `Error saving your ${kind} notifications... Please try again`,
});

/** The events that members are notified about, and how. Each change is saved right away, and undone if that fails. */
@Component({
  selector: 'settings-notifications',
  imports: [DropDownMultiple, MatButtonToggleModule, pageParts, PlanOffer, SettingsHead],
  templateUrl: 'notifications.html',
  styleUrl: 'notifications.scss',
})
export class SettingsNotifications extends VelmoraPage<Notifications> {
  protected readonly is_native = isNativeApp();
  protected readonly scoreUpdatesOpt = [
    ['WEEKLY', 'Weekly'],
    ['MONTHLY', 'Monthly'],
    ['NEVER', 'Never'],
  ] as const;
  /**
   * Joins each text topic with the entry that `textFeatures` has under the same key, so a row
   * carries its key, label and feature together.
   */
  protected readonly texts = entries(textTopics).map(([key, label]) => ({ key, label, feature: textFeatures[key] }));
  protected readonly savings = entries(savingsMails);
  protected readonly tiers = mailTiers;
  protected readonly activities = [
    ['notification_activity_new_reply', 'Replies to what you wrote'],
    ['notification_activity_new_mention', 'Mentions of you'],
    ['notification_review_requested', 'Requests for a review'],
    ['notification_starts_following', 'New followers'],
  ] as const;

  /**
   * The records take their saved values from `data()`, so newly loaded page data reaches them too.
   * `send` gets the changes and the request options in `once`, which have to be passed on with the
   * request.
   */
  protected readonly settings = savedAtOnce(() => this.data().settings, {
    send: async (changes, once) => void (await saveNotifications(changes, once)),
    ...about('credit'),
  });
  protected readonly community = savedAtOnce(() => this.data().community, {
    send: async (changes, once) =>
      void (await API.fetch({ data: { action: 'set_notification_rpc', ...changes }, ...once })),
    ...about('profile'),
  });
  /**
   * The tier is a single value, but it is wrapped in an object because these records are saved as
   * sets of changed keys. `preferences` is empty here, since the same action also takes changes of
   * single mails.
   */
  protected readonly mail_tier = savedAtOnce(() => ({ tier: this.data().mails.tier }), {
    send: async ({ tier: tierSelected }, once) =>
      void (await API.fetch({
        data: { action: 'update_subscription_logged', preferences: [], tierSelected },
        ...once,
      })),
    ...about('profile'),
  });
  /** Whether each email is turned on, by its id. */
  protected readonly mails = savedAtOnce(
    (): Record<string, boolean> => Object.fromEntries(this.data().mails.known.map(({ comm_id, on }) => [comm_id, on])),
    {
      // Changes are keyed by mail id alone, while the request also needs the event code, so each
      // changed mail is looked up in `known`. If `known` has mails 'a' and 'b' and the changes are
      // `{ a: false }`, one preference is sent, for 'a', with the status 'false' as text.
      send: async (changes, once) => {
        const preferences = this.data().mails.known.flatMap(({ comm_id: commId, 'Event Code': emailType }) => {
          // Undefined means that this mail wasn't changed, whereas false means it was turned off.
          // A plain truth test would mix up the two.
          const on = changes[commId];
          return on === undefined
            ? []
            : { commId, emailType, emailStatus: on ? ('true' as const) : ('false' as const) };
        });
        await API.fetch({ data: { action: 'update_subscription_logged', preferences }, ...once });
      },
      ...about('profile'),
    },
  );
  /**
   * Starts from the loaded state but can also be set locally, when the app returns to the
   * foreground or after `turnPushNotif`. New page data replaces the local value.
   */
  protected readonly push = linkedSignal(() => this.data().push.on);
  protected readonly push_topics = savedAtOnce((): PushSettings => this.data().push, {
    // The loaded push data also contains `on`, which is about the device; the request is built
    // from the topic alone.
    send: async ({ CREDIT_SCORE_ALERT = false }, once) => {
      const data = { CREDIT_SCORE_ALERT };
      await API.fetchV2({ action: 'settings/UpdateUserPushSettings', data, ...once });
    },
    ...about('credit'),
  });
  /**
   * The outcome of the save that finished last; false before the first one.
   */
  private readonly _saved = signal(false);
  /**
   * A record with unsaved keys takes precedence, so 'Saving' shows until all five are done. After
   * that the last outcome decides: a failed save leaves the text empty.
   */
  protected readonly liveStatus = computed(() => {
    const records = [this.settings, this.community, this.mail_tier, this.mails, this.push_topics];
    if (records.some(({ unsaved }) => Object.keys(unsaved()).length)) return 'Saving';
    return this._saved() ? 'Changes Saved' : '';
  });

  /**
   * Reading `data()` makes this computed depend on it, so the sign-on is looked up again when the
   * page data is replaced.
   */
  private readonly _plan = computed(() => ownPlanKey(this.data() && getSignOn()));
  protected readonly is_user_basic = computed(() => this._plan() === 'basic');
  /**
   * The frequency in effect, not the stored one. A stored 'WEEKLY' gives 'NEVER' if the updates
   * are off or the member has the basic plan. Code that asks whether updates are running should
   * use this rather than the raw settings.
   */
  protected readonly score_updates = computed(() => {
    const { creditScoreUpdateNotification: on, creditScoreUpdateNotificationFreq: often } = this.settings();
    return on && !this.is_user_basic() ? often : 'NEVER';
  });
  protected readonly topicsArray = computed((): Choice[] =>
    Object.entries(communityTopics).map(([id, text]) => ({ id, text })),
  );
  /**
   * The choices of the dropdown have text ids, while the setting holds numbers: [3, 7] becomes
   * ['3', '7'] here, and `SetTopics` converts it back.
   */
  protected readonly topics = computed(() => this.community().notification_answers_topics.map(String));
  /**
   * 'All' lets every known mail through; another tier keeps the mails with exactly that `Tier`.
   */
  protected readonly visible_mails = computed(() => {
    const { tier } = this.mail_tier();
    return this.data().mails.known.filter((mail) => tier === 'All' || mail.Tier === tier);
  });
  protected readonly phone_number = computed(() => maskedPhone(this.data().phone));

  private readonly _toast = inject(Toast);
  private readonly _dialog = dialogHost();

  constructor() {
    super();
    // The member may have changed the phone's settings in the meantime.
    const back = events.subscribe('$native:inforeground', async () => this.push.set(await pushIsOn()));
    // Ends the subscription with the page, so the handler doesn't go on setting a signal of a
    // destroyed component.
    inject(DestroyRef).onDestroy(() => back.unsubscribe());
  }

  protected Lacks(feature: Feature): boolean {
    return !includes(this._plan(), feature);
  }

  /**
   * Saves score settings and then, if the updates or their mail flag were among the changes,
   * brings the score mail into line. Choosing 'NEVER', for example, makes `_HasScoreMails` false,
   * so a score mail that is still on is saved as off.
   */
  protected async Save(changes: Partial<NotificationSettings>): Promise<void> {
    if (!(await this._Keep(this.settings.save(changes)))) return;
    if (!('creditScoreUpdateNotification' in changes || 'creditScoreUpdateNotificationEmail' in changes)) return;
    // `_HasScoreMails` has to be read after the save above, because it depends on the settings
    // that were just changed.
    const [mail, on] = [this.data().mails.known.find(isScoreMail), this._HasScoreMails()];
    // Saves through the record and not through `TurnMail`, which would call `Save` again. Nothing
    // is sent if there is no score mail or it already has the right state.
    if (mail && this.mails()[mail.comm_id] !== on) await this._Keep(this.mails.save({ [mail.comm_id]: on }));
  }

  protected SaveOne(key: TextTopic | SavingsMail, on: boolean): void {
    void this.Save({ [key]: on });
  }

  protected SaveActivity(key: Activity, on: boolean): void {
    void this.SaveCommunity({ [key]: on });
  }

  protected SaveCommunity(changes: Partial<CommunitySettings>): Promise<boolean> {
    return this._Keep(this.community.save(changes));
  }

  /**
   * Replaces the whole list of topics, so `ids` must hold all selected topics and not just the new
   * one. The frequency is sent along as 'weekly' each time.
   */
  protected SetTopics(ids: readonly string[]): void {
    void this.SaveCommunity({
      notification_answers_topics: ids.map(Number),
      notification_answers_topics_frequency: 'weekly',
    });
  }

  protected changeCreditScoreUpdatesFrequency(often: NotificationSettings['creditScoreUpdateNotificationFreq']): void {
    // Has to be read before saving, since the save changes `score_updates`. Going from 'NEVER' to
    // 'WEEKLY' also turns on the mail; going from 'WEEKLY' to 'MONTHLY' leaves the member's mail
    // choice alone.
    const begins = this.score_updates() === 'NEVER';
    void this.Save({
      creditScoreUpdateNotification: often !== 'NEVER',
      creditScoreUpdateNotificationFreq: often,
      ...(begins && { creditScoreUpdateNotificationEmail: true }),
    });
  }

  /** Before turning on texts, the member has to agree and to verify their phone number. */
  protected async turnSecurity(on: boolean): Promise<void> {
    const turnOn = { enhancedSecurity: on, creditAlerts: on };
    // Turning off needs no consent and is saved directly. When turning on, the same values are
    // handed to the phone dialog instead of being saved here.
    if (!on) return this.Save(turnOn);
    const agreed = await this._dialog.Ask(DeleteConfirmOv, {
      title: 'Text Alerts',
      content:
        'We text you when something changes that you should know about. Message and data rates may apply. Reply STOP at any time to end the texts.',
      deleteBtnText: 'I agree',
      deleteBtnClass: 'blue',
      keepBtnText: 'Cancel',
      keepBtnClass: 'grey-dark',
    });
    if (!agreed) return;
    await this._AskForPhone({ confirm: !!this.data().phone, noremove: true, turnOn });
  }

  protected editCellPhone(): Promise<void> {
    return this._AskForPhone({});
  }

  /**
   * Opens the phone dialog, which is loaded on demand. `how` is spread last, so callers can
   * override the defaults. A truthy answer loads the page data again, because the number and the
   * settings shown come from there.
   */
  private async _AskForPhone(how: TwoStepsData): Promise<void> {
    const { TwoStepsVerification } = await import('../../../shared/settings/two-steps-verification');
    const phone = { number: this.data().phone, code: '' };
    if (await this._dialog.Ask(TwoStepsVerification, { phone, type: 'settings', ...how })) await this.DataRetry();
  }

  /**
   * Stores the state that resulted, not the one that was asked for: if enabling fails, `push`
   * becomes false even though `on` was true.
   */
  protected async turnPushNotif(on: boolean): Promise<void> {
    const { NotificationsToggle } = await import('../../../native/app-notifications');
    const now = on ? await nativeApp.EnablePushNotifications().catch(() => false) : await NotificationsToggle(false);
    this.push.set(now);
  }

  protected async turnOnCreditScoreUpdatesPushNotification(on: boolean): Promise<void> {
    if (!this.is_native) return this._PushElsewhere(on);
    // A score alert needs notifications to be on for the device, so they are turned on first. If
    // `push` is still false afterwards, the topic isn't saved. Turning the topic off leaves the
    // device's notifications as they are.
    if (on && !this.push()) await this.turnPushNotif(true);
    if (!on || this.push()) await this._Keep(this.push_topics.save({ CREDIT_SCORE_ALERT: on }));
  }

  /** For members who use the app on a computer. Their phone must first prove that it receives notifications. */
  private async _PushElsewhere(on: boolean): Promise<void> {
    if (on) {
      const { PushOtpOv } = await import('./push-otp-ov');
      const verified = await this._dialog.Ask(PushOtpOv, null);
      // False means that the check finished without a tap, which deserves a message. Other falsy
      // answers end quietly, and in both cases nothing is saved.
      if (verified === false) void this._toast.Show('Your phone didn’t get our notification.');
      if (!verified) return;
    }
    await this.Save({ creditScoreUpdateNotificationPush: on });
  }

  protected changeEmailNotif(tier: MailTier): void {
    void this._Keep(this.mail_tier.save({ tier }));
  }

  /**
   * Saves the mail and, for the score mail, the matching score settings. If updates are at 'NEVER'
   * and the mail is turned on, updates begin as 'MONTHLY'; a running 'WEEKLY' stays. The `Save` at
   * the end finds the mail already in the right state and so doesn't send it a second time.
   */
  protected async TurnMail(mail: OptionalMail, on: boolean): Promise<void> {
    const saved = await this._Keep(this.mails.save({ [mail.comm_id]: on }));
    if (!saved || !isScoreMail(mail) || this.is_user_basic() || this._HasScoreMails() === on) return;
    const updates = { creditScoreUpdateNotification: true, creditScoreUpdateNotificationFreq: 'MONTHLY' } as const;
    await this.Save({ creditScoreUpdateNotificationEmail: on, ...(on && this.score_updates() === 'NEVER' && updates) });
  }

  /**
   * The mail flag alone isn't enough: it can still be true while the updates are off or not part
   * of the plan.
   */
  private _HasScoreMails(): boolean {
    return this.score_updates() !== 'NEVER' && this.settings().creditScoreUpdateNotificationEmail;
  }

  /**
   * Passes the result on after noting it for `liveStatus`. A save that bypasses this method would
   * leave the status with an older outcome.
   */
  private async _Keep(saving: Promise<boolean>): Promise<boolean> {
    const saved = await saving;
    this._saved.set(saved);
    return saved;
  }
}

export const RoutePageModule = pageRoutes(SettingsNotifications, NotificationsGuard);
