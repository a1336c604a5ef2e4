import { API, HttpFailure } from '../../shared/api/api';
import { change } from '../../shared/change/change';
import { events } from '../../shared/core/events';

/** Reports a refusal with the details that help to find its cause. `change()` shows it to the member. */
const reported = (call: string) => (failure: unknown) => {
  if (failure instanceof HttpFailure && failure.status === 200) {
    const { data, message, rayid = '' } = failure;
    const sentrymsg = `${call} failed${message ? ` - (${message})` : ''}`;
    events.emit('$server:error', { nooverlay: true, status: 200, rayid, data, sentrymsg });
  }
  throw failure;
};

/** The subscription then ends on the last day that is paid for. */
export const cancelSubscription = () =>
  change({
    send: (orderId: string | undefined, once) => {
      const data = { action: 'cancel-subscription', orderId } as const;
      return API.fetch({ data, encryptprops: ['orderId'], ...once }).catch(reported('Cancel Subscription'));
    },
    says: () => ['your subscription', 'was canceled'],
  });

/** Takes back a cancellation, or a change that hasn't taken effect yet. */
export const keepSubscription = () =>
  change({
    send: (orderId: string, once) =>
      API.fetch({ data: { action: 'keep-subscription', orderId }, encryptprops: ['orderId'], ...once }),
    says: () => ['your plan', 'was kept'],
  });

/** The new plan begins when the current period ends. Nothing is paid now. */
export const changePlan = () =>
  change({
    send: (nickname: string, once) => {
      const data = { action: 'direct-change-to-plan', nickname } as const;
      return API.fetch({ data, encryptprops: ['nickname'], ...once }).catch(reported('Downgrade call'));
    },
    says: () => ['your plan', 'was changed'],
  });
