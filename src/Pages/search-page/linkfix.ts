import { Pipe, type PipeTransform } from '@angular/core';

/** Reduces an article's link to its path, so that a link with another host can't lead out of the app. */
@Pipe({ name: 'linkfix' })
export class LinkFix implements PipeTransform {
  transform(link: string): string {
    return `/${link.replace(/^([a-z][a-z\d+.-]*:)?\/\/[^/?#]*/i, '').replace(/^[/\\]+/, '')}`;
  }
}
