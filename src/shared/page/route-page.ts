import { Directive, inject, input, type OnInit } from '@angular/core';
import { events } from '../core/events';
import { hasSession } from '../session/user-session';
import { CurrentPage } from './current-page';

/** The base of every page: it holds the data that the guard loaded, and can load it again. */
@Directive()
export abstract class RoutePage<T> {
  readonly data = input.required<T>();

  private readonly _current = inject(CurrentPage);

  /** Loads the data again after a change. The page stays open. */
  protected DataRetry(): Promise<void> {
    return this._current.DataRetry();
  }
}

/** The base of the pages of the signed-in area. */
@Directive()
export abstract class VelmoraPage<T> extends RoutePage<T> implements OnInit {
  /** Set to false by public pages of this area, and by pages that work with an access token. */
  protected readonly _needs_session: boolean = true;

  ngOnInit(): void {
    if (this._needs_session && !hasSession()) events.emit('$api:invalid-session');
  }
}
