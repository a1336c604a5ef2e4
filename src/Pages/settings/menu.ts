/*
 * Defines the menu rows for signing up and for the settings, each with a label, an address, a
 * group, an icon and in some cases a condition. A helper makes the rows of the `settings` group,
 * while the two in the `top` group are written out. The conditions are functions, so the session
 * isn't read when this module loads but when somebody calls them.
 */
import bell from '@phosphor-icons/core/regular/bell.svg';
import briefcase from '@phosphor-icons/core/regular/briefcase.svg';
import feedback from '@phosphor-icons/core/regular/chat-circle-dots.svg';
import activity from '@phosphor-icons/core/regular/clock-counter-clockwise.svg';
import legal from '@phosphor-icons/core/regular/file-text.svg';
import gear from '@phosphor-icons/core/regular/gear.svg';
import gift from '@phosphor-icons/core/regular/gift.svg';
import card from '@phosphor-icons/core/regular/identification-card.svg';
import lock from '@phosphor-icons/core/regular/lock-key.svg';
import sliders from '@phosphor-icons/core/regular/sliders-horizontal.svg';
import tag from '@phosphor-icons/core/regular/tag.svg';
import umbrella from '@phosphor-icons/core/regular/umbrella.svg';
import person from '@phosphor-icons/core/regular/user-circle.svg';
import people from '@phosphor-icons/core/regular/users.svg';
import payout from '@phosphor-icons/core/regular/wallet.svg';
import wrench from '@phosphor-icons/core/regular/wrench.svg';
import { addressKind } from '../../shared/core/address-kind';
import type { MenuRow } from '../../shared/core/menu';
import { hasSession, isFullUser, isLoggedIn, isOnOwnAccount, isVelmoraUser } from '../../shared/session/user-session';

/**
 * Puts `/settings/` before the path, so `legal/terms` becomes `/settings/legal/terms`. Without
 * `when` the row has no condition, as for the feedback and the terms.
 */
const setting = (label: string, path: string, icon: string, when?: () => boolean): MenuRow => ({
  label,
  address: `/settings/${path}`,
  group: 'settings',
  icon,
  when,
});

/**
 * The main settings page finds its rows by address, so a path that changes here has to change in
 * its order too, or the row moves to the last card. The insurance row has a second condition
 * besides the login: the address for car insurance must lead somewhere.
 */
export const menu: MenuRow[] = [
  {
    label: 'Finish signing up',
    address: '/join',
    group: 'top',
    icon: person,
    // For those who have a session but aren't Velmora users yet; the condition no longer holds
    // once they are.
    when: () => hasSession() && !isVelmoraUser(),
  },
  { label: 'Settings', address: '/settings/main', group: 'top', icon: gear, when: isLoggedIn },
  setting('Login', 'login', lock, isOnOwnAccount),
  setting('Login Activity', 'security', activity, () => isFullUser() && isOnOwnAccount()),
  setting('Notifications', 'notifications', bell, isOnOwnAccount),
  setting('Preferences', 'preferences', sliders, () => isFullUser() && isOnOwnAccount()),
  setting('Public Info', 'public-info', card, isOnOwnAccount),
  setting('Private Info', 'private-info', person, isOnOwnAccount),
  setting('Authorized Users', 'authorized-users', people, isOnOwnAccount),
  setting('Add Payout Account', 'payout-account', payout, () => isVelmoraUser() && isOnOwnAccount()),
  setting('Invite My Friends', 'invite', gift, isOnOwnAccount),
  setting('Offers', 'offers', tag, isLoggedIn),
  setting('Insurance', 'insurance', umbrella, () => isLoggedIn() && addressKind('/cheap-car-insurance') !== 'none'),
  setting('Professionals', 'professionals', briefcase, isLoggedIn),
  setting('Tools', 'tools', wrench, isLoggedIn),
  setting('Feedback & Support', 'feedback', feedback),
  setting('Terms of Service', 'legal/terms', legal),
];
