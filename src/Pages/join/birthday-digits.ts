/**
 * The date as eight digits: month, day, year. Returns null if it doesn't exist or isn't in the past. Phones fill in
 * dates such as "1988-04-12".
 */
export function birthdayDigits(typed: string, today = new Date()): string | null {
  const text = typed.trim();
  const [, y = '', m = '', d = ''] = /^(\d{4})-(\d\d)-(\d\d)$/.exec(text) ?? [];
  const [, month = m, day = d, year = y] =
    /^(\d{1,2})[/. -](\d{1,2})[/. -](\d{4})$/.exec(text) ?? /^(\d\d)(\d\d)(\d{4})$/.exec(text) ?? [];
  const date = new Date(Number(year), Number(month) - 1, Number(day));
  const exists = date.getMonth() === Number(month) - 1 && Number(year) > 1900 && date < today;
  return exists ? month.padStart(2, '0') + day.padStart(2, '0') + year : null;
}
