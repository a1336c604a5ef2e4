import { Component } from '@angular/core';
import { Checkbox } from '../../shared/forms/toggles/checkbox';
import { TextField } from '../../shared/forms/text-field';
import { memberScreen } from './join-page';
import { JoinScreen } from './join-screen';
import { ReverifyPage } from './reverify';

/** The same where the bureau found no report from the data on file. */
@Component({
  selector: 'revalidate-page',
  imports: [Checkbox, JoinScreen, TextField],
  templateUrl: 'reverify.html',
  styleUrl: 'address.scss',
})
export class RevalidatePage extends ReverifyPage {
  protected override action = 'join-revalidate' as const;
  protected override readonly with_bureau = true;
}

export const RoutePageModule = memberScreen(RevalidatePage);
