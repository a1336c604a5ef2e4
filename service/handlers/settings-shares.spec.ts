/*
 * Tests sharing from both sides, with an owner and a guest who call the same handlers. Each test
 * starts from fresh sample data on a fixed day and works with the tokens that the handlers give
 * out. They cover replaced access, the change counter of the other side and the name shown for an
 * owner.
 */
import { expect, test } from '@playwright/test';
import { start } from '../sample/test-steps.ts';
import { signOnOf } from '../people/sign-on.ts';
import type { Member } from '../state.ts';
import { askAs, memberNamed } from './ask-as.ts';
import './index.ts';

test('whoever accepts a second invitation to the same account has what that one allows, and nothing else', () => {
  start('2026-12-24', ['paid']);
  const owner = memberNamed('sharer');
  // Leaves one share, so the places in the guest's list are known: 0 is this one, 1 the invitation
  // added below.
  owner.authorized.length = 1;
  const [asOwner, asGuest] = [askAs(owner), askAs(memberNamed('member'))];
  const shares = () => asGuest('GET QuillfinAccess/GetShares').sharedWithMe;
  const accept = (place: number) =>
    asGuest('POST QuillfinAccess/AcceptShare', { shareToken: shares()[place]?.shareToken ?? '' });
  accept(0);
  // Goes to another address of the same guest. The address of the first share would be refused as
  // already invited.
  asOwner('POST QuillfinAccess/AddShare', { name: 'Maya', email: 'maya@quill.test', edit: true });
  accept(1);
  // The array must match in length, too, so this also proves that the first share is gone.
  expect(shares()).toMatchObject([{ edit: true, status: 'ACCEPTED' }]);
  // If the first share had only been hidden by the second, it would show up again now.
  asOwner('POST QuillfinAccess/RemoveShare', { shareToken: shares()[0]?.shareToken ?? '' });
  expect(shares()).toEqual([]);
});

test('what one side does with a share counts as a change for the other, who sees it in a list, too', () => {
  start('2026-12-24', ['paid']);
  const [owner, guest] = [memberNamed('sharer'), memberNamed('member')];
  const [asOwner, asGuest] = [askAs(owner), askAs(guest)];
  const invitation = { name: 'Maya', email: 'member@quill.test', edit: false };
  // Looked up anew in each step, because every invitation gets a new token.
  const token = (): string => owner.authorized.find(({ email }) => email === invitation.email)?.shareToken ?? '';
  const invite = () => asOwner('POST QuillfinAccess/AddShare', invitation);
  /** What one side does, and the member on the other side. */
  const steps: [Member, () => object][] = [
    [guest, () => asOwner('POST QuillfinAccess/RemoveShare', { shareToken: token() })],
    [guest, invite],
    [owner, () => asGuest('POST QuillfinAccess/RejectShare', { shareToken: token(), notRecognized: false })],
    [guest, invite],
    [owner, () => asGuest('POST QuillfinAccess/AcceptShare', { shareToken: token() })],
    [guest, () => asOwner('POST QuillfinAccess/UpdateShare', { shareToken: token(), edit: true })],
    [owner, () => asGuest('POST QuillfinAccess/RemoveShare', { shareToken: token() })],
  ];
  // The order matters, as each step needs what the one before left behind. The first removes the
  // share from the sample data, since the same address can't be invited twice.
  for (const [other, step] of steps) {
    const before = other.changes;
    expect(step()).not.toHaveProperty('error');
    // Exactly one more: neither a missed change nor one counted twice passes.
    expect(other.changes).toBe(before + 1);
  }
});

test('an owner who has never entered a name is shown with their address', () => {
  start('2026-12-24', ['paid']);
  const [owner, guest] = [memberNamed('sharer'), memberNamed('member')];
  Object.assign(owner, { firstName: '', lastName: '' });
  const asGuest = askAs(guest);
  const [share] = asGuest('GET QuillfinAccess/GetShares').sharedWithMe;
  // The list of shares and the sign-on data must both fall back to the address.
  expect([share?.name, signOnOf(guest, owner).viewedName]).toEqual([owner.email, owner.email]);
});
