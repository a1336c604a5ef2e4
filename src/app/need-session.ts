import { navigateTo } from '../shared/core/navigate';

const actions = ['review-login', 'answer-submit-login', 'question-submit-login', 'rate-content'];

/** Some actions are shown to visitors but need a session. The visitor signs in, and then returns to the same page. */
export function needSession({ type, redirect = '' }: { type: string; redirect?: string }, here: string): void {
  if (!actions.includes(type)) return;
  const query = new URLSearchParams({ login_action: type });
  for (const [name, value] of new URLSearchParams(redirect.split('?')[1])) query.set(name, value);
  if (!query.has('from')) query.set('nt_redirect_to', here);
  query.set('tab', query.get('login_action') === 'rate-content' ? 'login' : 'light');
  navigateTo(`/applogin?${query}`, { method: 'replace' });
}
