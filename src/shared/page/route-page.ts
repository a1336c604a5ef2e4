import { Directive, inject, input, type OnInit } from '@angular/core';
import { events } from '../core/events';
import { hasSession } from '../session/user-session';
import { CurrentPage } from './current-page';

/** The base of every page: what its guard gathered, and the way to gather it again. */
@Directive()
export abstract class RoutePage<T> {
  readonly data = input.required<T>();

  private readonly _current = inject(CurrentPage);

  /** After a change: the page stays and gets the new data. */
  protected DataRetry(): Promise<void> {
    return this._current.DataRetry();
  }
}

/** The base of the pages of the signed-in area. */
@Directive()
export abstract class VelmoraPage<T> extends RoutePage<T> implements OnInit {
  /** Public pages of the area, and those that work with the access token, set it to false. */
  protected readonly _needs_session: boolean = true;

  ngOnInit(): void {
    if (this._needs_session && !hasSession()) events.emit('$api:invalid-session');
  }
}
