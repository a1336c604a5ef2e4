import type { ImprovementAlertRecord, ProgrammeAnswer } from '../../../contract/programme.ts';
import type { TimelineEventRecord, TradelineRecord } from '../../../contract/report.ts';
import { API, HttpFailure } from '../../shared/api/api';
import { LocalStorage } from '../../shared/core/stored';
import { accepted } from '../../shared/data/data-module';
import { orNothing } from '../../shared/data/or-nothing';
import { TuReportFetch } from '../../shared/data/report-data';
import { AppData } from '../../shared/http/app-data';
import { EventsFetch, type TaskLink } from '../../shared/improvement/fitness-data';
import { type Address, redirectToShared, RouteGuard } from '../../shared/page/route-guard';
import { isLoggedIn, isOnOwnAccount } from '../../shared/session/user-session';

/** A task is a suggestion for a better score or for saving money, or a new event in the credit report. */
export type Task =
  { id: string; alert: ImprovementAlertRecord; saves: boolean } | { id: string; event: TimelineEventRecord };

export interface Tasks extends Pick<ProgrammeAnswer, 'alreadyConfirmed' | 'loginRequired'> {
  /** Why no tasks can be shown. */
  blocked?: 'access' | 'cookies';
  /** True if the page was opened from a programme email whose member isn't signed in. */
  is_visitor: boolean;
  /** The parameters of the email's link, which are passed on through the sign-in. */
  link: TaskLink & { comm_id?: string };
  /** Those that the member has skipped come first, or last if they have signed in to see what remains. */
  tasks: Task[];
  skipped: string[];
  /** The place in the list at which the member left the page; null if they begin. */
  place: number | null;
  cards: TradelineRecord[];
}

const most_events = 20;

export class TasksGuard extends RouteGuard<Tasks> {
  /** Mails contain a token that replaces the session. */
  override readonly access = 'any';

  async onEnter({ url, query }: Address): Promise<Tasks> {
    const { token, threshold, email_type, comm_id, key, alert_token } = query as Record<string, string | undefined>;
    const is_own = token !== undefined && isLoggedIn() && (await isOwn(token));
    // The email is about the member's own tasks, not about those of the account that they look at.
    if (is_own && !isOnOwnAccount()) redirectToShared(url);
    const is_visitor = token !== undefined && !is_own;
    const link = { token: is_visitor ? token : undefined, threshold, email_type, comm_id };
    AppData.setKey('apiConfirmKey', key ?? '');
    AppData.setKey('apiAlertToken', alert_token ?? '');

    const empty = { is_visitor, link, tasks: [], skipped: [], place: null, cards: [] };
    if (!navigator.cookieEnabled) return { ...empty, blocked: 'cookies' };
    try {
      const [answer, cards, events] = await Promise.all([
        EventsFetch(true, link),
        // Without these, there are still the suggestions.
        is_visitor ? null : orNothing(reportCards()),
        is_visitor ? null : orNothing(newEvents()),
      ]);
      const tasks: Task[] = [
        ...answer.creditImprovementAlerts.map((alert) => ({ id: alert.uuid, alert, saves: false })),
        ...answer.ccSavingsAlerts.map((alert) => ({ id: alert.uuid, alert, saves: true })),
        ...(events ?? []).map((event) => ({ id: event.eventId, event })),
      ];
      const at = query['task'] as string | undefined;
      const skipped = at || query['remaining'] ? skippedTasks() : [];
      const isSkipped = ({ id }: Task): boolean => skipped.includes(id);
      const left = tasks.filter((task) => !isSkipped(task));
      const before = tasks.filter(isSkipped);
      if (query['remaining']) return { ...answer, ...empty, tasks: [...left, ...before], cards: cards ?? [] };
      const place = at
        ? before.length +
          Math.max(
            0,
            left.findIndex(({ id }) => id === at),
          )
        : null;
      return { ...answer, ...empty, tasks: [...before, ...left], skipped, place, cards: cards ?? [] };
    } catch (failure) {
      if (is_visitor && isRefused(failure)) return { ...empty, blocked: 'access' };
      throw failure;
    }
  }
}

/** Whether the email was sent to the member who is signed in. A link that has expired doesn't tell, so they see theirs. */
const isOwn = (accessToken: string): Promise<boolean> =>
  API.fetch({ data: { action: 'get-quillstride-events', accessToken }, needs_session: false, silent: true }).then(
    (answer) => answer.error === true || answer.isOwn,
  );

/** True if the link in the email has expired. Other failures, such as a lost connection, can be retried. */
const isRefused = (failure: unknown): boolean =>
  failure instanceof HttpFailure && failure.status === 200 && !failure.message.startsWith('REQUIRE_VERIFICATION');

const reportCards = async (): Promise<TradelineRecord[]> =>
  (await TuReportFetch()).accounts.tradelines.opened['credit-card'] ?? [];

async function newEvents(): Promise<TimelineEventRecord[]> {
  const data = { action: 'get-timeline-events', limit: most_events, offset: 0, unread: true } as const;
  return accepted(await API.fetch({ data, silent: true, retry: 1 })).events;
}

/** The tasks that the member skipped before signing in, or before following a link. */
const skippedTasks = (): string[] => LocalStorage.withSession(() => LocalStorage.get('skipped_tasks') ?? []);

export const keepSkipped = (ids: string[]): void =>
  LocalStorage.withSession(() => LocalStorage.set('skipped_tasks', ids));
