import type { AlertFeedback, AlertStatus, ImprovementAlertRecord } from '../../../contract/programme.ts';
import { API, type Once } from '../api/api';
import { AppData } from '../http/app-data';
import { hasSession } from '../session/user-session';

const silent = { silent: true, events: false };
const by_token = { ...silent, needs_session: false };

/** The token from a programme email; empty if the tasks are those of the member who is signed in. */
export const visitorToken = (): string => AppData.getKey('apiAccessToken') ?? '';

/** Whether the alerts are about the account that is open. Those of a programme email can be somebody else's. */
export const areOwn = (): boolean => hasSession() && !visitorToken();

export async function SendFeedback(feedback: AlertFeedback, once: Pick<Once, 'once'>): Promise<void> {
  const accessToken = visitorToken();
  await (accessToken
    ? API.fetch({ data: { action: 'save_event_feedback_lo', ...feedback, accessToken }, ...by_token, ...once })
    : API.fetch({ data: { action: 'user-action-feedback', Request: feedback }, ...silent, ...once }));
}

/** Returns true if the new status has ended the alert. */
export async function SetStatus(alert: ImprovementAlertRecord, alertStatus: AlertStatus, once: Once): Promise<boolean> {
  const { uuid: alertUuid, alertType, alertSource } = alert;
  const change = { alertUuid, alertStatus, alertType, alertSource };
  const accessToken = visitorToken();
  const { expired } = accessToken
    ? await API.fetch({ data: { action: 'update_inside_alert_lo', ...change, accessToken }, ...by_token, ...once })
    : await API.fetch({ data: { action: 'update_inside_alert', ...change }, ...silent, ...once });
  return expired;
}

/**
 * Starts a simulation of how to pay off collections with this many dollars a month. The next programme answer has the
 * new plan.
 */
export async function RunPayoffSimulation(DiscretionaryIncome: number, once: Once): Promise<void> {
  const accessToken = visitorToken();
  await (accessToken
    ? API.fetch({
        data: { action: 'run_payoff_simulation_lo', DiscretionaryIncome, accessToken },
        ...by_token,
        ...once,
      })
    : API.fetch({ data: { action: 'run_payoff_simulation', DiscretionaryIncome }, ...silent, ...once }));
}

export async function TurnSnapshotOff(once: Once): Promise<void> {
  const accessToken = visitorToken();
  await (accessToken
    ? API.fetch({ data: { action: 'update_snapshot_lg', accessToken, flag: false }, ...by_token, ...once })
    : API.fetch({ data: { action: 'update_snapshot', flag: false }, ...silent, ...once }));
}
