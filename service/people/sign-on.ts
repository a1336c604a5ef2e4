import type { SignOnRecord } from '../../contract/session.ts';
import { newEvents } from '../credit/timeline-events.ts';
import type { Member } from '../state.ts';
import { isHolidaySeason } from '../offers/holiday-season.ts';
import { nameOf, ownerName, sharedWith, shareWith, statusOf } from './members.ts';
import { noticeOf } from './notices.ts';
import { lastSynced } from '../figures/account.ts';
import { hasDebt, scoreOf } from '../figures/credit.ts';
import { hasFeature, planOf } from '../figures/plan.ts';

/**
 * What the app knows about a member as soon as they have signed in. `self.signon` is stored; everything else is worked
 * out here. `viewed` is the owner of the account that the member is looking at: themselves, or somebody who shares
 * theirs.
 */
export function signOnOf(self: Member, viewed = self): SignOnRecord {
  const { score, word } = scoreOf(viewed);
  const { transactions, review } = viewed.money;
  return {
    ...self.signon,
    standing: word,
    score,
    userPlan: planOf(self),
    viewedPlan: planOf(viewed),
    has_report: viewed.signon.full,
    report_from: statusOf(self) === 'no_vantage_score' ? (self.waits?.no_vantage_score ?? null) : null,
    viewedName: ownerName(viewed),
    lo_pvt_id: self.privateId,
    authUser: viewed === self ? null : viewed.privateId,
    may_edit: viewed === self || shareWith(viewed, self)?.edit === true,
    userDashboards: viewed.dashboards
      .map(({ dashboardName }) => dashboardName)
      .filter((name) => name.startsWith('user_')),
    has_transactions: transactions.length > 0,
    transactions_imported_background: transactions.some(({ userCreated, imported }) => !userCreated && !imported),
    last_synced: lastSynced(viewed),
    has_debt: hasDebt(viewed),
    has_holiday_budget: viewed.signon.full && isHolidaySeason(),
    alertsUnread: newEvents(viewed).length,
    changes: viewed.changes,
    notice: noticeOf(self),
    invited: sharedWith(self).some(({ share }) => share.status === 'PENDING'),
    userBtmNav: hasFeature(self, 'bottom-navigation') ? self.privateInfo.bottomNavigation : 'default',
    optout: self.optOut,
    tr_review_sett: { requireMode: review.requireMode },
    ufn: nameOf(self),
    first_name: self.firstName,
  };
}
