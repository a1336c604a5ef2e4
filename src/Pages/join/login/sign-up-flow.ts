import type { JoinData } from '../../../shared/http/app-data';
import { planOf, type SignInQuery } from './sign-in-query';

/** What a new member continues with after joining. For a light account, that includes what it was opened for. */
export function signUpData(query: SignInQuery, email: string): Partial<JoinData> {
  const back = query.nt_redirect_to ?? query.redirect_to;
  const { from, content_type, key, tab, upgview_id } = query;
  const light = tab === 'light';
  const credit_builder_full_reg = query.credit_builder_full_reg === '1';
  return {
    // For other accounts, only addresses of an upgrade are worth returning to.
    ...(back && (light || credit_builder_full_reg || back.includes('upgrade')) && { redirect: back }),
    ...(light && {
      light_signup: true,
      ...(from && content_type !== 'content' && { from }),
      ...(content_type && { content_type }),
      ...(key && { key }),
    }),
    ...(credit_builder_full_reg && { credit_builder_full_reg, ...(from && { from }) }),
    signup_em: email,
    from_prequal_signup: from === 'loan-request',
    plantype: planOf(query) ?? null,
    upgview_id,
  };
}
