import type { ngModalDialog } from '../../shared/overlay/modal-dialog';

/** Asks for confirmation before a plan or a card changes. Returns true for "Yes". */
export async function confirmChange(host: ngModalDialog, title = 'Are you sure?', content = ''): Promise<boolean> {
  const { DeleteConfirmOv } = await import('../../shared/overlay/delete-confirm-ov');
  const answer = await host.Ask(
    DeleteConfirmOv,
    {
      title,
      content,
      deleteBtnText: 'Yes',
      keepBtnText: 'No',
      deleteBtnClass: 'blue',
      keepBtnClass: 'grey-dark',
      deleteBtnOrder: 1,
    },
    { withclose: false },
  );
  return answer === true;
}

const stepsTo = (verb: 'change' | 'cancel', last: string): string => `<ol>
  <li>Open the Settings app on your iPhone or iPad.</li>
  <li>Tap your name, then tap Subscriptions.</li>
  <li>Tap the name of the subscription that you want to ${verb}.</li>
  <li>${last}</li>
</ol>`;
/** How to change a plan that was bought in the phone's app store, and how to cancel it. */
export const storeSteps = {
  change: stepsTo('change', 'Tap See All Plans, then follow the onscreen instructions to complete your purchase.'),
  cancel: stepsTo('cancel', 'Tap Cancel Subscription.'),
};

export const managed = 'Your subscription is managed via the Apple App Store';

async function showSteps(host: ngModalDialog, title: string, content: string, options: object): Promise<void> {
  const { DeleteConfirmOv } = await import('../../shared/overlay/delete-confirm-ov');
  await host.Ask(DeleteConfirmOv, { title, content, hideDeleteBtn: true, keepBtnText: 'Got it' }, options);
}

/** Explains that a plan bought in the phone's app store can only be changed there. */
export const ShowiOSSubscriptionDialog = (host: ngModalDialog, wish: keyof typeof storeSteps): Promise<void> =>
  showSteps(host, managed, storeSteps[wish], { withclose: false, hostid: 'ios-plan-id' });

/** The same explanation for members who try to change such a plan on that phone. */
export const ShowiOSSubscriptionWarning = (host: ngModalDialog, wish: keyof typeof storeSteps): Promise<void> =>
  showSteps(
    host,
    "You can't change a paid plan in the app. We know, it's not ideal.",
    `${managed}.${storeSteps[wish]}`,
    { hostid: 'ios-pan-id' },
  );
