import { Pipe, type PipeTransform } from '@angular/core';

/** The path of an article's link, whatever host it names: what is put in front of it decides where it leads. */
@Pipe({ name: 'linkfix' })
export class LinkFix implements PipeTransform {
  transform(link: string): string {
    return `/${link.replace(/^([a-z][a-z\d+.-]*:)?\/\/[^/?#]*/i, '').replace(/^[/\\]+/, '')}`;
  }
}
