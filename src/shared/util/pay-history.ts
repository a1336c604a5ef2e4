export interface PayCell {
  class: 'bf-icon-ok' | 'grey' | 'late' | 'empty';
  /** Both are missing in months before the history begins. */
  ok?: boolean;
  active?: boolean;
  /** Days late, if the bureau reports them. */
  value?: string | number;
}

export interface PayYear {
  year: number;
  /** Starts with January. */
  months: PayCell[];
}

function cellOf(code: string): PayCell {
  if (code === 'C') return { class: 'bf-icon-ok', ok: true, active: true, value: '' };
  if (code === 'U') return { class: 'grey', ok: false, active: true, value: 'N/A' };
  return { class: 'late', ok: false, active: true, ...(/[1-6]/.test(code) && { value: Number(code) * 30 }) };
}

/**
 * Turns the bureau's signs, newest first, into a calendar whose newest year is last. `start` is the newest month,
 * "YYYY-MM-DD".
 */
export function payHistory(start: string, history: string): PayYear[] {
  const [year = 0, month = 0] = start.split(/[-/T]/).map(Number);
  if (!history || !year || !month) return [];
  const years = Math.ceil((history.length + 12 - month) / 12);
  return Array.from({ length: years }, (_, i) => {
    const ago = years - 1 - i;
    const months = Array.from({ length: 12 }, (_cell, m): PayCell => {
      const sign = ago * 12 + month - 1 - m;
      if (sign < 0) return { class: 'empty', ok: false, active: false, value: '' };
      const code = history[sign];
      return code ? cellOf(code) : { class: 'empty', value: '' };
    });
    return { year: year - ago, months };
  });
}
