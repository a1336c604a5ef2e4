/** What the address of a sign-in page says about where the visitor came from, and goes next. */
export type SignInQuery = Partial<
  Record<
    | 'nt_redirect_to'
    | 'redirect_to'
    | 'plan'
    | 'plantype'
    | 'upgview_id'
    | 'back_to'
    | 'threshold'
    | 'email_type'
    | 'email_input'
    | 'key'
    | 'content_type'
    | 'from'
    | 'session_expire'
    | 'login_action'
    | 'tab'
    | 'credit_builder_full_reg'
    | 'cofferly'
    | 'debt_payoff'
    | 'credit_simulator'
    | 'premium',
    string
  >
>;

const plans = ['basic', 'premium', 'premiumplus', 'premiumexpress'];

export const planOf = ({ plantype, plan }: SignInQuery): string | undefined =>
  [plantype, plan].find((name) => name !== undefined && plans.includes(name));

/** Which form the address asks for. `path` is the panel's own. */
export function formOf(path: string, query: SignInQuery): 'login' | 'signup' {
  const { cofferly, debt_payoff, credit_simulator, premium, tab, email_input } = query;
  if (tab === 'light') return 'signup';
  if (tab === 'login' || email_input) return 'login';
  if ([cofferly, debt_payoff, credit_simulator].some((value) => value !== undefined)) return 'signup';
  return path === '/join' && premium === undefined ? 'signup' : 'login';
}
