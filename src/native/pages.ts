import { pageAt } from '../shared/core/address-kind';
import { inAppPath, pathOf } from '../shared/core/navigate';
import { isVelmoraUser } from '../shared/session/user-session';
import { AppEvents, LocalStorage, stayLoggedIn } from './page-bridge';

const key = 'last_visited_page';

/** Stores the page for the next start. Only members who stay signed in get it back. */
export function SaveLastPage(path: string): void {
  if (!stayLoggedIn()) return;
  LocalStorage.group('cy');
  LocalStorage.set(key, path);
}

export function DeleteLastPage(): void {
  LocalStorage.group('cy');
  LocalStorage.remove(key);
}

/** Returns the page once, and forgets it. */
export function GetLastPage(): string | null {
  LocalStorage.group('cy');
  const path = LocalStorage.get(key);
  if (path) LocalStorage.remove(key);
  return path || null;
}

/** Stores the open page for a restart of the app. After that, even members who don't stay signed in get it back. */
export function KeepPage(): void {
  const path = pageToOpen(inAppPath(location.href) ?? '');
  LocalStorage.group('cy');
  if (path) LocalStorage.withSession(() => LocalStorage.set(key, path));
}

export const ReadLastPage = (): string | null =>
  LocalStorage.withSession(GetLastPage) ?? (stayLoggedIn() ? GetLastPage() : null);

/**
 * The path of the page at this address; null for steps, because they must not open by themselves. The sign-up is opened
 * at its beginning, which leads to the next question.
 */
function pageToOpen(url: string): string | null {
  const path = pathOf(url);
  if (path.startsWith('/join/') && !isVelmoraUser()) return '/join';
  const address = path.startsWith('/') ? path : `/${path}`;
  return path && pageAt(address)?.kind !== 'step' ? path : null;
}

function remember({ url = '' }: { url?: string }): void {
  const path = pageToOpen(url);
  if (path) SaveLastPage(path);
  else DeleteLastPage();
}

export function InitAppPages(): void {
  AppEvents.subscribe('$page:vlm:pageload', remember);
  // The first page was loaded before this module listened.
  remember({ url: inAppPath(location.href) ?? '' });
}
