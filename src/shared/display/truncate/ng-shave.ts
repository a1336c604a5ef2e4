import { Directive } from '@angular/core';
import { ngTruncate } from './ng-truncate';

/** A shortened text whose limits the page gives as `break-points`. */
@Directive({
  selector: '[ng-shave]',
  hostDirectives: [{ directive: ngTruncate, inputs: ['ng-truncate: ng-shave', 'breakwords: break-points'] }],
})
export class ngShave {}
