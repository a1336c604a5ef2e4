import { cleanInput } from '../../util/validators';

/** A plain text, or a record with a picture and its kind. */
export type Suggestion =
  | string
  | {
      text?: string;
      /** Address of a picture. */
      logo?: string;
      /** Name of a category icon. */
      icon?: string | null;
      type?: string;
      /** Taken on Enter when none is highlighted. */
      default?: boolean;
    };

export const valueOf = (item: Suggestion): string => (typeof item === 'string' ? item : (item.text ?? ''));

/** For attributes too. */
const escaped = (text: string): string => cleanInput(text).replaceAll('"', '&quot;');

/** The words of the search in bold, wherever they stand. */
function highlighted(text: string, search: string): string {
  const words = search.split(/\s+/).filter(Boolean);
  if (!words.length) return escaped(text);
  const pattern = words.map((word) => word.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')).join('|');
  // Every second part is a match.
  return text
    .split(new RegExp(`(${pattern})`, 'i'))
    .map((part, i) => (i % 2 ? `<b>${escaped(part)}</b>` : escaped(part)))
    .join('');
}

/** One suggestion as markup. Only what is bold is markup of ours; texts and addresses of the service stay texts. */
export function renderItem(item: Suggestion, search: string): string {
  const value = escaped(valueOf(item));
  if (typeof item === 'string') {
    return `<div class="autocomplete-suggestion" data-val="${value}">${highlighted(item, search)}</div>`;
  }
  const { text, logo, icon, type } = item;
  const picture = logo
    ? `<img class="ac-icon" src="${escaped(logo)}" alt="">`
    : icon !== undefined && `<span class="cat-icon ${escaped(icon ?? 'default')}"></span>`;
  const parts = [
    picture,
    text && `<b class="ac-text">${value}</b>`,
    type && type !== 'symbol' && `<span class="ac-type">${escaped(type)}</span>`,
  ];
  const look = item.default ? ' enter-default' : '';
  const json = encodeURIComponent(JSON.stringify(item));
  return `<div class="autocomplete-suggestion${look}" data-val="${value}" data-json="${json}">${parts.filter(Boolean).join('')}</div>`;
}

/** Where else a logo may lie that isn't at its address; null when nowhere. */
export function nextLogo(address: string): string | null {
  if (address.endsWith('.jpeg')) return address.replace(/jpeg$/, 'png');
  if (address.endsWith('.png')) return address.replace(/png$/, 'svg');
  return null;
}
