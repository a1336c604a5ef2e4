/*
 * Lets members give others access to their account by invitation. A share is stored once, in the
 * owner's authorized list, and the guest's side is found through sharedWith, so a change by one
 * side is there for the other at once. It starts as PENDING, becomes ACCEPTED with the guest's id,
 * and is deleted when declined or removed. As both sides show it, handlers that change a share
 * also raise the other member's change counter.
 */
import { planFeatures } from '../../contract/plan-features.ts';
import type { ShareRecord } from '../../contract/settings.ts';
import { countMessage, send } from '../people/codes.ts';
import { refuse } from '../core/errors.ts';
import { dayFromNow } from '../core/clock.ts';
import { emailsOf, guestOf, ownerName, sharedWith } from '../people/members.ts';
import { on } from '../calls/registry.ts';
import { type Member } from '../state.ts';
import type { StoredShare } from '../seed/people.ts';

/**
 * Open invitations count towards this limit as well as accepted ones.
 */
const most = 5;
/** So many invitations can be sent in so many days. */
const most_mails = 20;
/**
 * What is stored is the day on which a mail stops counting. One sent on the 10th is stored as the
 * 13th, so it counts on the 10th, 11th and 12th.
 */
const days_counted = 3;

// Guests can't share somebody else's account. All calls are about the account of the member who makes them.

const shown = (share: StoredShare): StoredShare => ({ ...share, guest: undefined });

/** A share as the invited member sees it, with the name of the account's owner. */
const received = (share: StoredShare, owner: Member): ShareRecord => ({
  ...shown(share),
  name: ownerName(owner),
  email: owner.email,
  avatar: owner.signon.pp,
  ...(share.status === 'ACCEPTED' && { accountId: owner.privateId }),
});

/** Both sides list the share. The call itself only counts as a change for the member who makes it. */
function countFor(other: Member | undefined): void {
  if (other) other.changes += 1;
}

/**
 * Returns never, so the lookups can use it after ?? and still have a share as their result.
 */
const gone = (displayMessage: string): never => refuse('gone', { errorCodes: [{ displayMessage }] });

/**
 * Searches only the member's own list, so nobody can change a share of another owner with its
 * token.
 */
const ownShare = (self: Member, token: string): StoredShare =>
  self.authorized.find(({ shareToken }) => shareToken === token) ?? gone('This access has already been removed.');

on('GET QuillfinAccess/GetShares', 'self', ({ self }) => ({
  sharedByMe: self.authorized.map(shown),
  sharedWithMe: sharedWith(self).map(({ share, owner }) => received(share, owner)),
}));

on(
  'POST QuillfinAccess/AddShare',
  { by: 'self', plan: planFeatures['account-sharing'].plan },
  ({ self, data: { name, email, edit } }) => {
    const address = email.trim().toLowerCase();
    if (self.authorized.length >= most) refuse('too-many-users');
    if (emailsOf(self).some(({ value }) => value === address)) refuse('This is your own address.');
    if (self.authorized.some((share) => share.email === address))
      refuse('already-invited', { displayMessage: `${address} has already been invited.` });
    // Repeated invitations are in this list, too, since they also go through invite.
    if (self.invitations.filter((until) => until > dayFromNow(0)).length >= most_mails) refuse('too-many-emails');
    const share: ShareRecord = {
      shareToken: crypto.randomUUID(),
      name: name.trim(),
      email: address,
      status: 'PENDING',
      edit,
    };
    self.authorized.push(share);
    // If the address belongs to no member yet, there is nobody to count for, and countFor does
    // nothing.
    countFor(guestOf(share));
    invite(self, share);
    return { share, message: `We've sent an invitation to ${address}.` };
  },
);

function invite(self: Member, { email }: ShareRecord): void {
  // Drops the expired days while adding the new one, so the list doesn't keep growing.
  self.invitations = [...self.invitations.filter((until) => until > dayFromNow(0)), dayFromNow(days_counted)];
  send(
    'mail',
    email,
    `${ownerName(self)} wants to share their Quillfin account with you. If you use Quillfin with another address, add this one in Login & Security first. Then accept or decline:`,
    '/settings/authorized-users',
  );
}

on('POST QuillfinAccess/ResendShare', 'self', ({ self, visit, data }) => {
  const share = ownShare(self, data.shareToken);
  // Comes before invite, so that a refusal here sends nothing and leaves the list of invitations
  // alone.
  countMessage(visit, 'mail');
  invite(self, share);
  return { message: `We've sent another invitation to ${share.email}.` };
});

on('POST QuillfinAccess/UpdateShare', 'self', ({ self, data }) => {
  const share = ownShare(self, data.shareToken);
  share.edit = data.edit;
  countFor(guestOf(share));
  return { share: shown(share) };
});

/**
 * Finds a share by its token among those meant for this member. Accepted ones are found as well,
 * which RemoveShare relies on when a guest gives up access.
 */
const invitation = (self: Member, token: string): { owner: Member; share: StoredShare } =>
  sharedWith(self).find(({ share }) => share.shareToken === token) ?? gone('This invitation is no longer available.');

on('POST QuillfinAccess/AcceptShare', 'self', ({ self, data }) => {
  const { owner, share } = invitation(self, data.shareToken);
  // Accepting again changes nothing for the owner, so it isn't counted.
  if (share.status === 'PENDING') countFor(owner);
  // Whoever had access through another of their addresses now has what the new invitation allows.
  owner.authorized = owner.authorized.filter((other) => other === share || other.guest !== self.privateId);
  // The guest's id is what the filter above goes by when a later invitation is accepted. This
  // share is spared there because it is the same object, even if it already has that id.
  Object.assign(share, { status: 'ACCEPTED', guest: self.privateId });
  return {
    share: received(share, owner),
    message: `You can now switch to ${ownerName(owner)}’s account under “More”.`,
  };
});

on('POST QuillfinAccess/RejectShare', 'self', ({ self, data }) => {
  const { owner, share } = invitation(self, data.shareToken);
  // The share is deleted, not marked as declined, so the owner can invite the same address again.
  owner.authorized = owner.authorized.filter((other) => other !== share);
  countFor(owner);
  return { message: `You have declined ${ownerName(owner)}’s invitation.` };
});

/** Ends a share. Both the owner and the guest can do this. */
on('POST QuillfinAccess/RemoveShare', 'self', ({ self, data: { shareToken } }) => {
  const own = self.authorized.some((share) => share.shareToken === shareToken);
  // For an owner, the share comes from their own list, for a guest from those shared with them. A
  // token that fits neither is refused by invitation.
  const { owner, share } = own ? { owner: self, share: ownShare(self, shareToken) } : invitation(self, shareToken);
  owner.authorized = owner.authorized.filter((other) => other !== share);
  // The counter goes up for the side that didn't make the call.
  countFor(own ? guestOf(share) : owner);
  return { message: own ? `${share.name} no longer has access.` : `You no longer have access.` };
});
