/*
 * Lists the menu rows of the credit group in the order given here. Each row brings its address,
 * its icon and a `when` function, which is passed uncalled so that the menu can ask for the
 * current answer.
 */
import chart_on from '@phosphor-icons/core/fill/chart-line-up-fill.svg';
import clock_on from '@phosphor-icons/core/fill/clock-counter-clockwise-fill.svg';
import file_on from '@phosphor-icons/core/fill/file-text-fill.svg';
import chart from '@phosphor-icons/core/regular/chart-line-up.svg';
import clock from '@phosphor-icons/core/regular/clock-counter-clockwise.svg';
import file from '@phosphor-icons/core/regular/file-text.svg';
import sliders from '@phosphor-icons/core/regular/sliders-horizontal.svg';
import type { MenuRow } from '../../../shared/core/menu';
import { getSignOn, isVelmoraUser } from '../../../shared/session/user-session';

export const menu: MenuRow[] = [
  {
    label: 'Credit Analysis',
    address: '/credit-analysis',
    group: 'credit',
    icon: chart,
    icon_on: chart_on,
    when: isVelmoraUser,
  },
  {
    label: 'Credit Report',
    address: '/credit-report',
    group: 'credit',
    icon: file,
    icon_on: file_on,
    when: isVelmoraUser,
  },
  { label: 'Timeline', address: '/timeline', group: 'credit', icon: clock, icon_on: clock_on, when: isVelmoraUser },
  {
    label: 'Score Simulator',
    address: '/credit-analysis?jump_to=simulator',
    group: 'credit',
    icon: sliders,
    // The simulator has no page of its own but is a place on the analysis page, and it needs a
    // score to start from. A score of 0 hides the row too.
    when: () => Boolean(getSignOn()?.score),
  },
];
