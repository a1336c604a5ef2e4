import type { InstitutionRecord } from '../../../contract/institutions.ts';
import { sanitizedNodes } from '../../shared/util/sanitize';
import { numberToPhone } from '../../shared/util/texts';

/** The box over a tapped marker. It belongs to the map and is always white, so the page's styles don't apply to it. */
export function infoWindow(record: InstitutionRecord): HTMLElement {
  const { name, title, avatar, phone, address_branch_details: address = record.address } = record;
  const box = document.createElement('div');
  box.id = 'info-window';
  Object.assign(box.style, { color: 'black', colorScheme: 'light' });
  const add = (tag: string, text: string): HTMLElement => {
    const part = document.createElement(tag);
    // Some texts contain line breaks as markup.
    part.append(sanitizedNodes(text));
    box.append(part);
    return part;
  };
  add('b', name);
  if (title) add('div', title);
  if (avatar) {
    const picture = Object.assign(new Image(48, 48), { src: avatar, alt: '' });
    picture.onerror = () => picture.remove();
    box.append(picture);
  }
  if (address) add('p', address);
  if (phone) {
    const link = document.createElement('a');
    link.href = `tel:${phone}`;
    link.textContent = numberToPhone(phone);
    add('div', '').append(link);
  }
  return box;
}
