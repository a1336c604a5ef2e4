import { Component } from '@angular/core';
import { pageParts } from '../../shared/forms/page-parts';
import { HomeAddress } from './home-address';
import { joiningScreen } from './join-page';
import { JoinScreen } from './join-screen';
import { ReverifyPage } from './reverify';

/** The same form, for members whose stored details didn't lead to a report at the bureau. */
@Component({
  selector: 'revalidate-page',
  imports: [HomeAddress, JoinScreen, pageParts],
  templateUrl: 'reverify.html',
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class RevalidatePage extends ReverifyPage {
  protected override action = 'join-revalidate' as const;
  protected override readonly with_bureau = true;
}

export const RoutePageModule = joiningScreen(RevalidatePage, 'revalidate');
