import type { Answer, Reply } from '../../../contract/calls.ts';
import { API } from '../../shared/api/api';
import { change } from '../../shared/change/change';
import { events } from '../../shared/core/events';
import type { HttpAnswer } from '../../shared/http/http-module';

/** Reports a refusal with the details that help to find its cause. `change()` shows it to the member. */
function reported<T extends Answer<object>>({ data, headers }: HttpAnswer<T>, call: string): T {
  if (data.error) {
    const sentrymsg = `${call} failed${data.message ? ` - (${data.message})` : ''}`;
    const rayid = headers.get('CF-Ray') ?? '';
    events.emit('$server:error', { nooverlay: true, status: 200, rayid, data, sentrymsg });
  }
  return data;
}

/** The subscription then ends on the last day that is paid for. */
export const cancelSubscription = () =>
  change({
    send: async (orderId: string | undefined, once): Promise<Reply<'cancel-subscription'>> => {
      const data = { action: 'cancel-subscription', orderId } as const;
      const answer = await API.fetch({ data, encryptprops: ['orderId'], readheaders: true, ...once });
      return reported(answer, 'Cancel Subscription');
    },
    says: () => ['your subscription', 'was canceled'],
  });

/** Takes back a cancellation, or a change that hasn't taken effect yet. */
export const keepSubscription = () =>
  change({
    send: async (orderId: string, once): Promise<Reply<'keep-subscription'>> =>
      API.fetch({ data: { action: 'keep-subscription', orderId }, encryptprops: ['orderId'], ...once }),
    says: () => ['your plan', 'was kept'],
  });

/** The new plan begins when the current period ends. Nothing is paid now. */
export const changePlan = () =>
  change({
    send: async (nickname: string, once): Promise<Reply<'direct-change-to-plan'>> => {
      const data = { action: 'direct-change-to-plan', nickname } as const;
      const answer = await API.fetch({ data, encryptprops: ['nickname'], readheaders: true, ...once });
      return reported(answer, 'Downgrade call');
    },
    says: () => ['your plan', 'was changed'],
  });
