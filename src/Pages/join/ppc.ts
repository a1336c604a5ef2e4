import { Component, computed, signal } from '@angular/core';
import { API } from '../../shared/api/api';
import { events } from '../../shared/core/events';
import { inAppPath, navigateTo } from '../../shared/core/navigate';
import { Avatar } from '../../shared/display/avatar';
import { pageParts } from '../../shared/forms/page-parts';
import { getSignOn } from '../../shared/session/user-session';
import { userNameProblem } from '../../shared/settings/texts';
import { isNativeApp } from '../../shared/util/platform';
import { squarePicture } from '../../shared/util/square-picture';
import { JoinPageWithSession, memberScreen } from './join-page';
import { JoinScreen } from './join-screen';
import { knownName } from './known-name';
import { ppcAddress } from './ppc-address';

type Action = 'update-name';

/** The visitor's post has been published. Now they can add a name and a picture. */
@Component({
  selector: 'ppc-page',
  imports: [Avatar, JoinScreen, pageParts],
  templateUrl: 'ppc.html',
  styleUrl: 'ppc.scss',
})
export class PpcPage extends JoinPageWithSession<Action, { fname: string; lname: string; usrname: string }> {
  protected override action = 'update-name' as const;
  protected readonly postedcontent = (this.state['content_type'] as string | undefined) ?? 'content';
  protected readonly show_avatar_upload = signal(false);
  protected readonly avatar = signal('');
  protected readonly avatar_error = signal('');
  /** Reading a large picture takes a moment, and "Continue" waits for it. */
  private _reading?: Promise<void>;
  protected readonly name = computed(() => `${this.input().fname} ${this.input().lname}`);
  protected readonly redirect_to = ppcAddress(
    inAppPath(this.state['redirect_to'] as string | undefined) ?? '',
    getSignOn()?.un ?? '',
    isNativeApp(),
  );

  constructor() {
    const { first, last } = knownName();
    super({ fname: first, lname: last, usrname: getSignOn()?.un ?? '' });
  }

  protected override _ValidateInputs(): void {
    const { fname, lname, usrname } = this.input();
    if (!this.regex.name.test(fname)) this._SetError('fname', 'Please enter your first name with letters only');
    if (!this.regex.name.test(lname)) this._SetError('lname', 'Please enter your last name with letters only');
    if (!/^[\w.]+$/.test(usrname))
      this._SetError('usrname', 'Username can only contain letters, numbers, underscores, and periods');
  }

  protected override _GetParams() {
    const { fname, lname, usrname } = this.input();
    return { first_name: fname, last_name: lname, user_name: usrname };
  }

  protected override _Refused(message: string): boolean {
    if (!message.includes('username')) return false;
    this._SetError('usrname', userNameProblem(message));
    this._ShowErrors();
    return true;
  }

  protected override _Accept(): void {
    events.emit('header:reload', true);
    this.show_avatar_upload.set(true);
  }

  UpdateAvatarImage({ target }: Event): void {
    const [file] = (target as HTMLInputElement).files ?? [];
    if (file) this._reading = this._Read(file);
  }

  private async _Read(file: File): Promise<void> {
    this.avatar_error.set('');
    try {
      this.avatar.set(await squarePicture(file));
    } catch {
      this.avatar.set('');
      this.avatar_error.set('Please choose a picture, such as a photo of you');
    }
  }

  async AvatarSave(): Promise<void> {
    if (this.submitting()) return;
    this.submitting.set(true);
    await this._reading;
    this.submitting.set(false);
    if (!this.avatar())
      return this.avatar_error.update((problem) => problem || 'Please choose a picture, or skip this');
    const data = { action: 'save_avatar' as const, image: this.avatar() };
    const reply = await this._Busy(
      (once) => API.fetch({ data, timeout: 60_000, readheaders: true, ...once }),
      data.action,
    );
    if (!reply) return;
    if (reply.data.error) return this.avatar_error.set('There was an error uploading your avatar');
    this.AvatarSkip();
  }

  AvatarSkip(): void {
    navigateTo(this.redirect_to, { method: 'replace' });
  }

  /** Opens the visitor's post. */
  GoTo(): void {
    navigateTo(this.redirect_to);
  }
}

export const RoutePageModule = memberScreen(PpcPage);
