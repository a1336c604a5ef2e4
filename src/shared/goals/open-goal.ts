import { openLinking } from '../accounts/open-linking';
import type { ngModalDialog } from '../overlay/modal-dialog';
import type { GoalSettingsData } from './goal-settings-ov';
import type { GoalChoice } from './goal-types';

/** Asks what the new goal is for. */
export async function chooseGoal(host: ngModalDialog): Promise<GoalChoice | null> {
  const { GoalTypesOv } = await import('./goal-types-ov');
  return host.Ask(GoalTypesOv, {}, { classes: 'goal-types-modal' });
}

/**
 * Opens the form for a goal, and returns the id of the saved goal. If the member has no suitable account, they can add
 * one, and then return to the form with everything that they had entered.
 */
export async function openGoal(host: ngModalDialog, data: GoalSettingsData): Promise<number | null> {
  const { GoalSettingsOv } = await import('./goal-settings-ov');
  let { state } = data;
  for (;;) {
    const result = await host.Ask(GoalSettingsOv, { ...data, state }, { classes: 'goal-settings-modal' });
    if (!result) return null;
    if ('id' in result) return result.id;
    state = result.state;
    await openLinking(host, {}, { direct: false, returnTo: '/goals' });
  }
}
