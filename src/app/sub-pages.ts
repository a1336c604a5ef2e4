import { pageAt } from '../shared/core/address-kind';

interface Member {
  full: boolean;
  /** The member is signed in, and the app is used only for building credit. */
  credit_builder: boolean;
}

/** Whether the top bar shows the way back. */
export function isSubPageRoute(path: string, { full, credit_builder }: Member): boolean {
  const name = path.replace(/^\/|[?#].*$/g, '').replace(/\/$/, '');
  if (name === 'homepage') return credit_builder;
  if (name === 'credit-cards') return full;
  return pageAt(`/${name}`)?.kind === 'sub';
}
