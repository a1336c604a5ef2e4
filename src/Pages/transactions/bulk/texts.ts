/*
 * Builds the texts that ask for confirmation before selected transactions are deleted, ignored or
 * changed, and the message for a failure. The functions only turn counts and flags into texts, and
 * leave showing them and acting on the answer to the caller. Paragraphs are separated by
 * `<br/><br/>`, which `failureText` also relies on to split a message.
 */
import type { Confirmation } from '../../../shared/overlay/delete-confirm-ov';

const s = (count: number): string => (count === 1 ? '' : 's');

const synced =
  "For accuracy purposes, we can't delete synced transactions from your financial institutions, but you can mark them as 'ignore' instead.";

/** Only transactions that the member added can be deleted. */
export function deleteQuestion(selected: number, userCreated: number): Confirmation {
  // Has to come first: with 0 of 0, the comparison below would be true as well and would ask about
  // deleting nothing.
  if (!userCreated)
    return {
      title: 'Oops... We cannot delete the selected transactions.',
      content: `${synced} Only transactions manually added or imported are eligible for deletion.`,
      keepBtnText: 'Got it',
      hideDeleteBtn: true,
    };
  if (userCreated === selected)
    return {
      title: `Are you sure you want to delete ${selected === 1 ? 'this transaction' : 'these transactions'}?`,
      content: `This will permanently delete ${selected} selected transaction${s(selected)} from your account.`,
    };
  // As `userCreated` counts a part of the selected ones, at least two are selected here, and the
  // title can always use the plural.
  return {
    title: `${userCreated} of the ${selected} selected transactions are eligible for deletion.`,
    content: `${synced} As a result, only ${userCreated} manual transaction${s(userCreated)} will be permanently deleted.<br/><br/>Shall we proceed with deleting?`,
  };
}

export function ignoreQuestion(selected: number, ignore: boolean): Confirmation {
  // Gives "the selected transaction" for 1 and "the 4 selected transactions" for 4. The space
  // belongs to the inserted number, so that leaving it out doesn't leave two spaces.
  const which = `the${selected === 1 ? '' : ` ${selected}`} selected transaction${s(selected)}`;
  return {
    title: ignore
      ? `Are you sure you want to mark ${which} as "Ignored"?`
      : `Are you sure you want to remove the "Ignore" status from ${which}?`,
    deleteBtnText: ignore ? 'Ignore' : 'Remove Ignore',
    deleteBtnClass: 'blue',
    keepBtnClass: 'grey-dark',
  };
}

/** Asks for confirmation before all transactions on the page are changed. */
export const changeQuestion = (selected: number): Confirmation => ({
  title: 'Change all of them?',
  content: `You have selected ${selected} transaction${s(selected)} on this page. Are you sure you want to proceed with the change?`,
  deleteBtnText: 'Continue',
  deleteBtnClass: 'blue',
  keepBtnClass: 'grey-dark',
});

/** The message with each paragraph aligned to the left. */
export const failureText = (reason?: string): string =>
  reason
    ? reason
        .split('<br/><br/>')
        .map((text) => `<span class="left">${text}</span>`)
        .join('<br/><br/>')
    : 'Error saving your changes... Please try again.';
