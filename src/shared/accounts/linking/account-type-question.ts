const clear = ['credit card', 'bank account', 'cash in hand', 'investments'];

/** Banks may call a loan just "loan". The member then has to say what kind of loan it is. */
export function isTypeUnclear({ name, qfLoanType }: { name: string; qfLoanType?: string | null }): boolean {
  const [type, called] = [(qfLoanType ?? '').toLowerCase(), name.toLowerCase()];
  return !clear.some((known) => known === type || called.includes(known));
}
