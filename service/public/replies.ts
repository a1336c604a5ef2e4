import { mailPrivately } from '../people/mails.ts';
import { memberById } from '../people/visits.ts';
import type { StoredPost } from '../seed/community.ts';
import { publicName } from './posts.ts';

/**
 * Tells the author of a post about a reply to it, and everybody in the conversation whom the reply mentions, if they
 * want to hear of it. `page` is where they can read it.
 */
export function tellOfReply(reply: StoredPost, [post, ...others]: [StoredPost, ...StoredPost[]], page: string): void {
  for (const id of new Set([post, ...others].map(({ member }) => member))) {
    const member = memberById(id);
    if (!member || id === reply.member) continue;
    const { notification_activity_new_reply: replies, notification_activity_new_mention: mentions } = member.community;
    const is_named = mentions && reply.text.includes(`@${publicName(member)}`);
    if (is_named || (replies && id === post.member))
      mailPrivately(member, `${reply.author} ${is_named ? 'mentioned you' : 'replied to you'}: “${reply.text}”`, page);
  }
}
