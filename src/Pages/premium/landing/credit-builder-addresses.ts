import type { SignOnRecord } from '../../../../contract/session.ts';
import { isExpress, ownPlanKey } from '../../../shared/plans/plan-names';
import { withQuery } from '../../../shared/pixels/pixel';
import { decoded } from '../../../shared/util/query-text';

export const _creditBuilderHomeUrl = '/credit-builder';
const came_from = 'credit-builder-app';

export const _creditBuilderUpgradeUrl = withQuery('/upgrade', { ref: _creditBuilderHomeUrl });
export const _creditBuilderCheckoutUrl = withQuery('/settings/buy', {
  plantype: 'premium',
  ref: _creditBuilderHomeUrl,
  from: came_from,
});
const returning = (address: string): string =>
  withQuery(address, { redirect_to: _creditBuilderHomeUrl, from: came_from });

const firstPurchase = withQuery('/settings/buy', { plantype: 'premium', signup: 1 });
/** The checkout for new members, which leads on to the credit builder. */
export const afterJoining = returning(firstPurchase);
/** The address for visitors, who first join at `url` and then buy the plan. */
export const joiningAt = (url: string): string =>
  _withCreditBuilderReturn(withQuery(url, { redirect_to: firstPurchase }));

export const _creditBuilderJoinUrl = (url: string): string =>
  _withCreditBuilderReturn(withQuery('/join', { redirect_to: url }));

/** The address for members: the step that their plan or account still needs. */
export function memberAddress(member: Pick<SignOnRecord, 'userPlan' | 'enhanced' | 'full'>): string {
  const light = member.enhanced && !member.full;
  if (!light && ownPlanKey(member) !== 'basic') return _creditBuilderUpgradeUrl;
  return light || isExpress(member) ? _creditBuilderJoinUrl(_creditBuilderCheckoutUrl) : _creditBuilderCheckoutUrl;
}

/**
 * Adds the credit builder as the page to open after joining. The member has to complete all steps, because the credit
 * builder needs a credit report.
 */
export function _withCreditBuilderReturn(url: string): string {
  if (!url) return url;
  const back = url.replace(
    /([?&]redirect_to=)([^&]*)/,
    (_, name: string, value: string) => name + encodeURIComponent(returning(decoded(value))),
  );
  const more = { from: came_from, credit_builder_full_reg: 1 };
  return withQuery(
    back,
    Object.fromEntries(Object.entries(more).filter(([name]) => !new RegExp(`[?&]${name}=`).test(back))),
  );
}
