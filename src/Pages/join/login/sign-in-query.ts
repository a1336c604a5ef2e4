/** The parameters of a sign-in page: where the visitor came from, and where they go next. */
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

/** The form that the address asks for. `path` is the path of the page with the form. */
export function formOf(path: string, query: SignInQuery): 'login' | 'signup' {
  const { cofferly, debt_payoff, credit_simulator, premium, tab, email_input } = query;
  if (tab === 'light') return 'signup';
  if (tab === 'login' || email_input) return 'login';
  if ([cofferly, debt_payoff, credit_simulator].some((value) => value !== undefined)) return 'signup';
  return path === '/join' && premium === undefined ? 'signup' : 'login';
}
