const clear = ['credit card', 'bank account', 'cash in hand', 'investments'];

/** Banks call a loan just "loan": the member has to say what kind it is. */
export function isTypeUnclear({ name, qfLoanType }: { name: string; qfLoanType?: string | null }): boolean {
  const [type, called] = [(qfLoanType ?? '').toLowerCase(), name.toLowerCase()];
  return !clear.some((known) => known === type || called.includes(known));
}
