import { pageAbove, pageAt } from '../../../shared/core/address-kind';

/** Whether the menu is beside the page in a wide window. */
export function hasLeftSide(address: string): boolean {
  const page = pageAt(address);
  if (page?.menu === false) return false;
  const above = pageAbove(address);
  return page?.kind === 'main' || (above !== '/' && hasLeftSide(above));
}
