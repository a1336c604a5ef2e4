import { cleanInput } from '../../util/validators';

/** A plain text, or a record with a picture and a type. */
export type Suggestion =
  | string
  | {
      text?: string;
      /** The address of a picture. */
      logo?: string;
      /** The name of a category icon. */
      icon?: string | null;
      type?: string;
      /** Enter chooses this suggestion if none is highlighted. */
      default?: boolean;
    };

export const valueOf = (item: Suggestion): string => (typeof item === 'string' ? item : (item.text ?? ''));

/** Escapes quotes too, for use in attributes. */
const escaped = (text: string): string => cleanInput(text).replaceAll('"', '&quot;');

/** Shows the words of the search in bold. */
function highlighted(text: string, search: string): string {
  const words = search.split(/\s+/).filter(Boolean);
  if (!words.length) return escaped(text);
  const pattern = words.map((word) => word.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')).join('|');
  // `split` returns the matches at the odd indexes.
  return text
    .split(new RegExp(`(${pattern})`, 'i'))
    .map((part, i) => (i % 2 ? `<b>${escaped(part)}</b>` : escaped(part)))
    .join('');
}

/** Returns a suggestion as markup. Texts and addresses from the service are escaped. */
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
