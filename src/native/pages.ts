import { inAppPath, pathOf } from '../shared/core/navigate';
import { isNoPullRefreshPage } from './no-pull-refresh-pages';
import { AppEvents, LocalStorage, stayLoggedIn } from './page-bridge';

const key = 'last_visited_page';

/** For the next start: only who stays signed in finds their page again. */
export function SaveLastPage(path: string): void {
  if (!stayLoggedIn()) return;
  LocalStorage.group('cy');
  LocalStorage.set(key, path);
}

export function DeleteLastPage(): void {
  LocalStorage.group('cy');
  LocalStorage.remove(key);
}

/** It is offered once. */
export function GetLastPage(): string | null {
  LocalStorage.group('cy');
  const path = LocalStorage.get(key);
  if (path) LocalStorage.remove(key);
  return path || null;
}

export const ReadLastPage = (): string | null => (stayLoggedIn() ? GetLastPage() : null);

/** The entry names the last page that was loaded, or nothing: forms and payments don't open by themselves. */
function remember({ url = '' }: { url?: string }): void {
  const path = pathOf(url);
  const address = path.startsWith('/') ? path : `/${path}`;
  if (path && !isNoPullRefreshPage(address)) SaveLastPage(path);
  else DeleteLastPage();
}

export function InitAppPages(): void {
  AppEvents.subscribe('$page:vlm:pageload', remember);
  // The first page was there before anybody listened.
  remember({ url: inAppPath(location.href) ?? '' });
}
