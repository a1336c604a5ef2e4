/*
 * Shows the member's picture and replaces it in steps: choose a file, crop it, upload it.
 * `myImage` drives the view, since a non-empty address shows the crop frame and an empty one shows
 * the file button. `cancelNewImage` ends the cropping in each case, whether the picture was saved,
 * cancelled or unreadable, or the component was destroyed.
 */
import { Component, computed, DestroyRef, inject, input, linkedSignal, signal, viewChild } from '@angular/core';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { Avatar } from '../../../shared/display/avatar';
import { pageParts } from '../../../shared/forms/page-parts';
import { askBeforeLeaving } from '../../../shared/overlay/ask-before-leaving';
import { Toast } from '../../../shared/overlay/toast';
import { PictureFrame } from './picture-frame';

/** The address of the default pictures for members without their own. */
const silhouette = 'profile/avatars/silhouette';

/** The picture of the public profile. A new picture is cropped first, and then saved right away. */
@Component({
  selector: 'avatar-editor',
  imports: [Avatar, pageParts, PictureFrame],
  template: `
    <div class="who">
      <qf-avatar [name]="name()" [src]="shown()" />
      <div>
        <div class="qf-name">{{ name() }}</div>
        @if (profile_url(); as address) {
          <a class="qf-link" [routerLink]="address">See my public profile</a>
        }
      </div>
    </div>
    @if (myImage(); as src) {
      <picture-frame [src]="src" (unreadable)="_Refuse()" />
      <div class="actions">
        <button class="qf-button quiet" type="button" [disabled]="uploadingFile()" (click)="cancelNewImage()">
          Cancel
        </button>
        <button class="qf-button tonal" type="button" [busy]="uploadingFile()" (click)="saveNewImage()">
          Save Picture
        </button>
      </div>
    } @else {
      <label class="qf-button tonal">
        {{ shown() ? 'Change Picture' : 'Add a Picture' }}
        <input
          #file
          class="cdk-visually-hidden"
          type="file"
          accept="image/*"
          (change)="uploadFile(file.files); file.value = ''"
        />
      </label>
      @if (problem()) {
        <field-message role="alert" [text]="problem()" />
      }
    }
  `,
  styleUrl: 'avatar-editor.scss',
  host: { class: 'qf-card' },
})
export class AvatarEditor {
  readonly name = input.required<string>();
  /**
   * False stands for no picture, just like an empty address.
   */
  readonly picture = input.required<string | false>();
  readonly profile_url = input('');

  /**
   * Starts from the input and is overwritten after a save, so the new picture shows without a
   * reload. A later change of the input replaces it again.
   */
  protected readonly profile_pic = linkedSignal(() => this.picture());
  /**
   * A default picture counts as none, which also makes the button say 'Add a Picture' instead of
   * 'Change Picture'.
   */
  protected readonly shown = computed(() => {
    const address = this.profile_pic() || '';
    return address.includes(silhouette) ? '' : address;
  });
  /** The address of the chosen file while it is being cropped. */
  protected readonly myImage = signal('');
  private readonly _upload = change({
    send: (image: string, once) => API.fetch({ data: { action: 'save_avatar', image }, timeout: 60_000, ...once }),
    says: () => ['your picture', 'was saved'],
    reason: () => 'Error saving your avatar... Please try again',
  });
  protected readonly uploadingFile = this._upload.busy;
  /**
   * The template shows this only while no picture is being cropped.
   */
  protected readonly problem = signal('');

  /**
   * Undefined unless a picture is being cropped, because the frame is rendered only then.
   */
  private readonly _frame = viewChild(PictureFrame);
  private readonly _toast = inject(Toast);

  constructor() {
    // An object URL keeps its file in memory until it is revoked, so leaving in the middle of
    // cropping must release it.
    inject(DestroyRef).onDestroy(() => this.cancelNewImage());
    askBeforeLeaving({
      now: this.myImage,
      // Nothing chosen is the saved state, so a picture still in the crop frame counts as unsaved.
      saved: () => '',
      sent: () => (this.uploadingFile() ? this.myImage() : null),
    });
  }

  protected uploadFile(files: FileList | null): void {
    // Closing the file dialog without a choice can give an empty list, and then nothing changes.
    const [file] = files ?? [];
    if (!file) return;
    this.problem.set('');
    this.myImage.set(URL.createObjectURL(file));
  }

  /**
   * Revokes before clearing, since the address is lost afterwards. With no picture chosen this has
   * no effect, so repeated calls are fine.
   */
  protected cancelNewImage(): void {
    URL.revokeObjectURL(this.myImage());
    this.myImage.set('');
  }

  protected async saveNewImage(): Promise<void> {
    // Without a frame or a picture from it, no upload starts and the method ends quietly.
    const image = this._frame()?.Take();
    const answer = image && (await this._upload.run(image));
    // After a failed upload the crop frame stays open, so that the member can try again.
    if (!answer) return;
    this.profile_pic.set(answer.profile_pic);
    this.cancelNewImage();
    void this._toast.Show('Your picture was saved.');
  }

  protected _Refuse(): void {
    // Must come along with the message: while `myImage` is set, the template doesn't show
    // `problem`.
    this.cancelNewImage();
    this.problem.set('Please choose a picture, such as a photo of you.');
  }
}
