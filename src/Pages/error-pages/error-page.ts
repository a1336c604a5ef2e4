import { Directive, type OnInit } from '@angular/core';
import { events } from '../../shared/core/events';
import { RoutePage } from '../../shared/page/route-page';
import { isNativeApp } from '../../shared/util/platform';

/** The base of error pages. On phones, the tab bars stay visible as the way out. */
@Directive()
export abstract class ErrorPageComp<T = unknown> extends RoutePage<T> implements OnInit {
  protected readonly is_native = isNativeApp();

  ngOnInit(): void {
    if (this.is_native) setTimeout(() => events.emit('$page:vlm:tabs', true));
  }
}
