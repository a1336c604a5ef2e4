import { Directive } from '@angular/core';
import { ngTruncate } from './ng-truncate';

/** A shortened text. The page sets its limits as `break-points`. */
@Directive({
  selector: '[ng-shave]',
  hostDirectives: [{ directive: ngTruncate, inputs: ['ng-truncate: ng-shave', 'breakwords: break-points'] }],
})
export class ngShave {}
