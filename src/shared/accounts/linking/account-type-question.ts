const clear = ['credit card', 'bank account', 'cash in hand', 'investments'];

interface Account {
  name: string;
  qfLoanType?: string | null;
  synced?: boolean;
}

/**
 * Banks may call a loan just "loan". The member then has to say what kind of loan it is. For accounts that they keep
 * manually, they have already done so.
 */
export function isTypeUnclear({ name, qfLoanType, synced }: Account): boolean {
  const [type, called] = [(qfLoanType ?? '').toLowerCase(), name.toLowerCase()];
  return synced !== false && !clear.some((known) => known === type || called.includes(known));
}
