/*
 * Takes a chosen file or a camera photo, uploads it and hands the parent the new list of receipts.
 * Both ways in end in `_Upload`, which lets one upload run at a time. The list itself belongs to
 * the parent: adding and removing only emit a new array, which shows once it comes back through
 * `attachments`. The addresses used for display are kept apart in `_viewable`, under the stored
 * address of each receipt. An effect fills in those that are missing, and `_Upload` adds pictures
 * it has just sent.
 */
import { Component, computed, effect, ElementRef, input, output, signal, untracked, viewChild } from '@angular/core';
import camera from '@phosphor-icons/core/regular/camera.svg';
import pdf from '@phosphor-icons/core/regular/file-pdf.svg';
import plus from '@phosphor-icons/core/regular/paperclip.svg';
import type { Receipt } from '../../../../contract/transactions.ts';
import { API } from '../../api/api';
import { change } from '../../change/change';
import { pageParts } from '../../forms/page-parts';
import { GetReceiptViewUrl } from '../../money/receipts';
import { isNativeApp } from '../../util/platform';
import { accepted_kinds, contentOf, isPdf, largest_document, pdfAddress } from './receipt-files';

/**
 * Uploads pictures and documents of receipts. They are uploaded at once, but added to the transaction only when it is
 * saved.
 */
@Component({
  selector: 'receipt-uploader',
  imports: [pageParts],
  templateUrl: 'receipt-uploader.html',
  styleUrl: 'receipt-uploader.scss',
})
export class ReceiptUploaderComponent {
  readonly attachments = input<readonly Receipt[]>([]);
  readonly maxCount = input(3);
  readonly addLabel = input('Add a receipt');
  readonly removeLabel = input('Remove');
  /** The member has the free plan, which doesn't include receipts. */
  readonly basic = input(false);
  /** The app was ended while the camera was open, so the photo comes now. */
  readonly resumes = input(false);
  /** Says when the camera opens and closes. */
  readonly photographing = output<boolean>();
  /** Emits all receipts after a change. */
  readonly attachmentsChange = output<Receipt[]>();
  /**
   * Carries the address to view, not the stored one, and is emitted only for pictures.
   */
  readonly openReceiptOverlay = output<{ url: string; name: string }>();
  readonly upsell = output();
  /** True while a receipt is being uploaded. */
  readonly uploadingChange = output<boolean>();

  protected readonly icons = { camera, pdf, plus };
  protected readonly accepted_kinds = accepted_kinds;
  protected readonly isNative = isNativeApp();
  protected readonly isLoading = signal(false);
  /**
   * The picture being uploaded; empty for a PDF and between uploads.
   */
  protected readonly loadingThumbnail = signal('');
  /**
   * Problems found outside the upload request. `error` shows them before those of the request.
   */
  private readonly _mistake = signal('');
  protected readonly uploading = change({
    send: (data: { name: string; data: string }, once) =>
      API.fetchV3({ method: 'POST', action: 'attachments/receipts', data, ...once }),
    says: ({ name }) => [`the receipt “${name}”`, 'was uploaded'],
  });
  protected readonly error = (): string => this._mistake() || this.uploading.problem();

  /** Where each receipt can be viewed, by its address. Those that were just uploaded are shown from memory. */
  private readonly _viewable = signal<Record<string, string>>({});
  /**
   * `url` and `thumbnail` stay undefined until `_MakeViewable` has found them. A receipt without a
   * thumbnail address uses its main one for both.
   */
  protected readonly displayAttachments = computed(() =>
    this.attachments().map((receipt) => ({
      receipt,
      name: receipt.name || 'Receipt',
      is_pdf: isPdf(receipt),
      url: this._viewable()[receipt.url],
      thumbnail: this._viewable()[receipt.thumbnailUrl ?? receipt.url],
    })),
  );
  private readonly _file = viewChild.required<ElementRef<HTMLInputElement>>('file');

  constructor() {
    effect(() => {
      for (const { url, thumbnailUrl } of this.attachments())
        for (const address of new Set([url, thumbnailUrl ?? url])) void this._MakeViewable(address);
    });
    effect(() => {
      // Untracked, so that only `resumes` can start this again, not a signal read while the photo
      // is taken over.
      if (this.resumes())
        untracked(() => void this._TakeOver(async () => (await import('./native-photo')).lostPhoto()));
    });
  }

  protected UploadFile(): void {
    if (this.basic()) this.upsell.emit();
    else this._file().nativeElement.click();
  }

  protected async OnReceiptSelected(): Promise<void> {
    const field = this._file().nativeElement;
    // Has to be read before the field is emptied, which also empties its list of files. After a
    // cancelled choice there is no file.
    const [file] = field.files ?? [];
    // Otherwise, choosing the same file again would have no effect.
    field.value = '';
    if (file) await this._Upload(file);
  }

  protected async TakePhoto(): Promise<void> {
    this._mistake.set('');
    this.photographing.emit(true);
    await this._TakeOver(async () => (await import('./native-photo')).takePhoto());
  }

  /**
   * Uploads the photo that `photo` delivers. Null means there is none, and nothing happens. A
   * failed import of the camera code ends in the same message as a failed photo.
   */
  private async _TakeOver(photo: () => Promise<File | null>): Promise<void> {
    try {
      // Reports the camera as closed after a photo, a cancellation or a failure, and before the
      // upload starts.
      const file = await photo().finally(() => this.photographing.emit(false));
      if (file) await this._Upload(file);
    } catch (cause) {
      const detail = cause instanceof Error ? ` ${cause.message}` : '';
      this._mistake.set(`Failed to process the selected photo.${detail}`);
    }
  }

  /** Opens documents in the browser, and pictures in an overlay. */
  protected OpenReceipt({ is_pdf, url, name }: { is_pdf: boolean; url?: string; name: string }): void {
    // The address is still being looked up.
    if (!url) return;
    if (is_pdf) window.open(url, '_blank', 'noopener');
    else this.openReceiptOverlay.emit({ url, name });
  }

  /**
   * Goes by position, so of two equal receipts only the chosen one is removed.
   */
  protected Remove(at: number): void {
    this.attachmentsChange.emit(this.attachments().filter((_, i) => i !== at));
  }

  private async _Upload(file: File): Promise<void> {
    // A second file is dropped while the first is still on its way.
    if (this.isLoading()) return;
    this._mistake.set('');
    this.uploading.clear();
    this.isLoading.set(true);
    this.uploadingChange.emit(true);
    try {
      // Checked before the file is read, so a PDF that is too large isn't loaded into memory.
      // Pictures have no such limit here.
      if (file.type === 'application/pdf' && file.size > largest_document)
        return this._mistake.set('Choose a PDF of up to 10 MB.');
      const content = await contentOf(file).catch(() => null);
      if (!content) return this._mistake.set('Choose a picture or a PDF.');
      this.loadingThumbnail.set(file.type === 'application/pdf' ? '' : content);
      const receipt = await this.uploading.run({ name: file.name, data: content });
      if (!receipt) return;
      // Stored before the new list is emitted, so that the effect finds this address and doesn't
      // request it.
      if (!isPdf(receipt)) this._viewable.update((known) => ({ ...known, [receipt.url]: content }));
      // Reads the list again after the wait, so a receipt removed during the upload stays removed.
      this.attachmentsChange.emit([...this.attachments(), receipt]);
    } finally {
      // Also runs after the early returns above, so each true from `uploadingChange` is followed
      // by false.
      this.isLoading.set(false);
      this.loadingThumbnail.set('');
      this.uploadingChange.emit(false);
    }
  }

  private async _MakeViewable(url: string): Promise<void> {
    if (this._viewable()[url]) return;
    const address = await (isPdf({ url }) ? pdfAddress(url) : GetReceiptViewUrl(url));
    // `known` is spread last, so a picture that `_Upload` stored in the meantime wins over the
    // address fetched here.
    this._viewable.update((known) => ({ [url]: address, ...known }));
  }
}
