/*
 * Leads the import through screens 1 to 6. Next runs the step of the current screen, which checks
 * the input, sends the file with the new settings and moves on only after a usable answer. Each
 * answer replaces the answer signal, which feeds the computed values here and the import_id of the
 * next request. Changes to the columns, the date format, the header row or the direction are also
 * sent at once to renew the sample. The final import alone goes through _importing, with preview
 * turned off.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import type {
  CategoryMapping,
  Direction,
  ImportAnswer,
  ImportField,
  ImportRequest,
} from '../../../../../contract/import.ts';
import { API, HttpFailure, type Once } from '../../../../shared/api/api';
import { ownId } from '../../../../shared/api/own-id';
import { change } from '../../../../shared/change/change';
import type { CategoryPair } from '../../../../shared/money/queries';
import { TransactionsService } from '../../../../shared/money/transactions-service';
import { captureException } from '../../../../shared/core/report';
import { LocalStorage } from '../../../../shared/core/stored';
import {
  chooseColumn,
  type ColumnChoices,
  columnChoices,
  getColumnMap,
  mayImport,
  missingFields,
  type Screen,
  stepBefore,
} from './import-rules';

const source = 'file';

/** The state of the import: the file, the member's answers about it, and the service's results. */
@Injectable()
export class ImportFlow {
  private readonly _service = inject(TransactionsService);
  /**
   * This isn't a signal, so the view follows fileName instead. SetFile and RemoveFile must change
   * both together.
   */
  private _file: File | null = null;

  readonly screen = signal<Screen>(1);
  private readonly _waiting = signal(false);
  /**
   * The once value given here takes the place of the default that _Ask would create with ownId.
   */
  private readonly _importing = change({
    send: (request: Partial<ImportRequest>, once) => this._Ask(request, once),
    says: () => ['your transactions', 'were imported'],
  });
  /** This goes on if the member leaves the page. */
  readonly importing = this._importing.busy;
  /**
   * Covers previews as well as the final import. Back and Next do nothing while it is true, so no
   * step starts on top of another.
   */
  readonly loading = computed(() => this._waiting() || this.importing());
  readonly fileName = signal('');
  readonly error = signal('');
  /** The error of the current step. */
  readonly problem = (): string => this.error() || this._importing.problem();
  readonly fieldMapBullets = signal<readonly string[]>([]);
  readonly answer = signal<ImportAnswer | null>(null);

  readonly columns = signal<ColumnChoices>({});
  readonly has_headers = signal(true);
  readonly dateFormat = signal('');
  /**
   * Null means that the member hasn't answered. Requests carry this value, so a direction that the
   * file merely suggests isn't sent as the member's choice.
   */
  private readonly _positive_amounts = signal<Direction | null>(null);
  /** What the positive amounts are: the member's answer, or else what the file suggests. */
  readonly positive_amounts = computed(() => this._positive_amounts() ?? this.answer()?.likely_direction ?? null);
  readonly unmappedCategories = signal<readonly string[]>([]);
  readonly category_map = signal<Readonly<Record<string, CategoryMapping>>>({});
  readonly account_map = signal<Readonly<Record<string, string>>>({});
  /** The accounts named in the file. Without any names, all transactions belong to one account. */
  readonly accountNames = computed(() => {
    const names = this.answer()?.accountNames ?? [];
    // The single entry keeps the later steps uniform: they go through the names and still ask for
    // one account.
    return names.length ? names : [''];
  });
  /** The accounts that a file can be from. Other budget apps also list what loans have received. */
  readonly accounts = computed(() => [...new Set([...this._service.GetAccounts(), ...this._service.GetLenders()])]);
  /**
   * True leaves out the lines that were uploaded before, which is the default for each new upload.
   */
  readonly existingDuplicatesBypass = signal(true);
  /**
   * The key is the first line of a group of duplicates. A group without an entry is still
   * undecided, which differs from false, the choice to import all of its lines.
   */
  readonly internalDuplicatesBypass = signal<Readonly<Record<string, boolean>>>({});

  /**
   * Remembers which way _SaveFieldMapping went, so that Back from screen 4 doesn't open a category
   * screen that was never shown.
   */
  private _categoryMappingSkipped = false;

  /**
   * Screens 1 to 4 show the button even if input is lacking, because their steps answer with a
   * message. Screen 5 hides it if nothing would be imported or if duplicates are there and none
   * has been decided.
   */
  readonly showNextButton = computed(() => {
    const answer = this.answer();
    if (this.screen() === 6) return false;
    return (
      this.screen() < 5 || !answer || (mayImport(answer, this.internalDuplicatesBypass()) && !!answer.wouldBeImported)
    );
  });

  SetFile(file: File): void {
    this._file = file;
    this.fileName.set(file.name);
    // The old answer holds the import_id of the earlier file, so it must go before another request
    // is built. The account choices go too, but category_map stays, so names that both files use
    // keep their match.
    this.answer.set(null);
    this.account_map.set({});
    this.error.set('');
  }

  /** Begins anew. */
  RemoveFile(): void {
    this._file = null;
    this.fileName.set('');
    this.screen.set(1);
  }

  /** Goes back one step. Returns false at the first step, so that the page can close. */
  Back(): boolean {
    // True tells the page to stay open, although the step doesn't change during a request.
    if (this.loading()) return true;
    this.error.set('');
    this._importing.clear();
    this.fieldMapBullets.set([]);
    // From screen 4 with the categories skipped, this gives 2. From screen 1 it gives 0, so the
    // screen stays and the method returns false.
    const before = stepBefore(this.screen(), {
      columnMappingSkipped: false,
      categoryMappingSkipped: this._categoryMappingSkipped,
    });
    if (before) this.screen.set(before);
    return before > 0;
  }

  async Next(): Promise<void> {
    if (this.loading()) return;
    this.error.set('');
    const steps: Partial<Record<Screen, () => Promise<void>>> = {
      1: () => this._UploadFile(),
      2: () => this._SaveFieldMapping(),
      3: () => this._SaveCategoryMapping(),
      4: () => this._SaveAccount(),
      5: () => this._ConfirmData(),
    };
    // Screen 6 has no step, so the optional call does nothing there.
    await steps[this.screen()]?.();
  }

  // The member's answers about the file

  async SetColumn(column: string, field: ImportField | ''): Promise<void> {
    // The choice must be stored before the preview is sent, because _fields reads it from the
    // signal.
    this.columns.update((columns) => chooseColumn(columns, column, field));
    this.fieldMapBullets.set([]);
    await this._adjustFieldMappingPreview();
  }

  async SetDateFormat(format: string): Promise<void> {
    this.dateFormat.set(format);
    await this._adjustFieldMappingPreview();
  }

  async SetHeaders(on: boolean): Promise<void> {
    this.has_headers.set(on);
    await this._adjustFieldMappingPreview();
  }

  async SetPositiveAmounts(direction: Direction): Promise<void> {
    this._positive_amounts.set(direction);
    this.fieldMapBullets.set([]);
    await this._adjustFieldMappingPreview();
  }

  SetCategory(name: string, pair: CategoryPair | null): void {
    if (!pair) return;
    // A new object is needed, because a signal compares by identity and wouldn't notify its
    // readers of a change inside the same map.
    this.category_map.update((map) => ({ ...map, [name]: this._getCategoryInput(pair) }));
    this.error.set('');
  }

  SetAccount(name: string, id: string): void {
    this.account_map.update((map) => ({ ...map, [name]: id }));
    this.error.set('');
  }

  async SetExistingDuplicateBypass(skip: boolean): Promise<void> {
    this.existingDuplicatesBypass.set(skip);
    // The new answer replaces the old one, so the review and showNextButton work with the
    // service's result for this choice.
    await this._Send(this._choices());
  }

  async SetInternalDuplicateBypass(line: number, skip: boolean): Promise<void> {
    this.internalDuplicatesBypass.update((map) => ({ ...map, [line]: skip }));
    await this._Send(this._choices());
  }

  // The steps

  private async _UploadFile(): Promise<void> {
    if (!this.fileName()) return this.error.set('Choose a file first.');
    // Begins a new import, because the service goes on with what was chosen in the earlier one.
    this.answer.set(null);
    // Without an answer, import_id and use_polling_flow are undefined and JSON.stringify drops
    // them. The request is then just {"preview":true}.
    const answer = await this._Send({});
    if (!answer) return;
    // The settings start from what the service detected in this file, so nothing chosen for an
    // earlier upload carries over into them.
    this.columns.set(columnChoices(answer));
    this.has_headers.set(answer.headersDetected);
    this.dateFormat.set(answer.dateFormat);
    this._positive_amounts.set(null);
    this.existingDuplicatesBypass.set(true);
    this.internalDuplicatesBypass.set({});
    this.screen.set(2);
  }

  private async _SaveFieldMapping(): Promise<void> {
    // This checks the member's choices without the suggested date that _fields adds. Ignoring the
    // date column can thus still give a preview, but it stops the step here.
    this.fieldMapBullets.set(missingFields(getColumnMap(this.columns())));
    if (this.fieldMapBullets().length) return;
    const answer = await this._Send(this._fields());
    if (!answer) return;
    const [error] = answer.errors;
    // This check has to follow the request, because the answer says whether a direction is needed.
    // A likely direction in the answer is enough to pass it.
    if (answer.asks_direction && !this.positive_amounts())
      return this.fieldMapBullets.set(['Choose whether the positive amounts are spending or income.']);
    if (!answer.sample.length)
      return this.fieldMapBullets.set([
        `We can’t read any transactions with these columns.${error ? ` Line ${error.line}: ${error.message}` : ''}`,
      ]);
    this._categoryMappingSkipped = answer.bypass_category_mapping_screen;
    this.unmappedCategories.set(answer.unmappedCategories);
    // The member's choices come last and win. If "Food" was matched to one category in an earlier
    // import and to another one now, the present choice stays.
    this.category_map.update((chosen) => ({ ...answer.categoriesBefore, ...chosen }));
    if (this._categoryMappingSkipped) this._AskForAccounts();
    else this.screen.set(3);
  }

  private async _SaveCategoryMapping(): Promise<void> {
    const chosen = this.category_map();
    // Only the unsure names must have a match. The map may hold more names, and all of them are
    // sent.
    if (this.unmappedCategories().some((name) => !chosen[name]))
      return this.error.set('Choose a category for each of them.');
    if (await this._Send({ category_map: { ...chosen } })) this._AskForAccounts();
  }

  /** An account that has the same name in the file, or that was chosen for an earlier one, needs no answer. */
  private _AskForAccounts(): void {
    // The account remembered for a name comes first, then one with the same name in any case. A
    // remembered id that is no longer among the accounts falls through to the name. Names without
    // a match give an empty list, so flatMap leaves them for the member to answer.
    const known = this.accountNames().flatMap((name) => {
      const before = this.answer()?.accountsBefore[name];
      const own =
        this.accounts().find(({ id }) => id === before) ??
        this.accounts().find((account) => account.name.toLowerCase() === name.toLowerCase());
      return own ? [[name, own.id]] : [];
    });
    // Answers already given win over the matches found here, so going back and forth doesn't undo
    // them.
    this.account_map.update((chosen) => ({ ...Object.fromEntries(known), ...chosen }));
    this.screen.set(4);
  }

  private async _SaveAccount(): Promise<void> {
    const chosen = this.account_map();
    if (this.accountNames().some((name) => !chosen[name])) return this.error.set('Choose an account.');
    if (await this._Send({ account_map: { ...chosen }, ...this._choices() })) this.screen.set(5);
  }

  private async _ConfirmData(): Promise<void> {
    // Next can be called without the button, so the condition is checked again before anything is
    // imported.
    if (!this.showNextButton()) return;
    if (!(await this._importing.run({ ...this._choices(), preview: false }))) return;
    // An unsuccessful import has returned above, so it keeps this entry and stays on screen 5.
    LocalStorage.remove('auto_suggestions');
    this.screen.set(6);
  }

  private async _adjustFieldMappingPreview(): Promise<void> {
    // This must be read before the request, because _Send replaces the answer and its sample.
    const before = this.answer();
    const answer = await this._Send({ ...this._fields(), bypass_existing_duplicate_check: true });
    // If the rows can't be read with these settings, the previous sample stays, because an empty one would be of no
    // help.
    if (before && answer && !answer.sample.length) this.answer.set({ ...answer, sample: before.sample });
  }

  /**
   * Without a date column among the choices, the suggested one fills in. An unanswered direction
   * becomes undefined and so drops out of the JSON.
   */
  private _fields(): Partial<ImportRequest> {
    return {
      has_headers: this.has_headers(),
      date_format_string: this.dateFormat(),
      column_map: getColumnMap(this.columns(), this.answer()?.suggestedFieldsMap),
      positive_amounts: this._positive_amounts() ?? undefined,
    };
  }

  private _choices(): Partial<ImportRequest> {
    return {
      existing_duplicates_bypass: this.existingDuplicatesBypass(),
      internal_duplicates_bypass: { ...this.internalDuplicatesBypass() },
    };
  }

  private _getCategoryInput([name, id]: CategoryPair): CategoryMapping {
    // A category without a parent counts as its own parent. With id 7 and no parent, parentId is 7
    // as well.
    const parentId = this._service.GetParentCategoryId(id) ?? id;
    const parentName = this._service.GetCategoryNameById(parentId) ?? name;
    return { id, name, parentId, parentName, category_display_name: name };
  }

  /** Each step sends the file again, together with what is new. Only the last one imports anything. */
  private _Ask(request: Partial<ImportRequest>, once: Pick<Once, 'once'> = ownId()): Promise<ImportAnswer> {
    const { import_id, use_polling_flow } = this.answer() ?? {};
    const form = new FormData();
    // Phones send the name as it is, so a quotation mark in it would break the form.
    if (this._file) form.set('file', this._file, this._file.name.replace(/[^ -~]|"/g, '_'));
    // The request is spread last, so that _ConfirmData can override preview with false. Every
    // other caller gets the default of true.
    form.set('request_json', JSON.stringify({ preview: true, use_polling_flow, import_id, ...request }));
    return API.fetchV3({
      method: 'POST',
      action: 'budgeting/transactions/importFlow/:source',
      params: { source },
      // The type describes JSON, but the request is sent as a form.
      data: form as unknown as { file: string; request_json: ImportRequest },
      events: false,
      timeout: 60_000,
      ...once,
    });
  }

  /**
   * Returns null after an HttpFailure and puts its message into error, so callers just stop. Other
   * exceptions go on to the caller. The waiting state ends either way.
   */
  private async _Send(request: Partial<ImportRequest>): Promise<ImportAnswer | null> {
    this._waiting.set(true);
    try {
      const answer = await this._Ask(request);
      this.answer.set(answer);
      return answer;
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      // A file that is too large (413) and a failure that came with status 200 are shown to the
      // member but not reported.
      if (failure.status !== 413 && failure.status !== 200) captureException(failure);
      this.error.set(failure.status === 413 ? 'Max File Size: 2MB' : failure.message);
      return null;
    } finally {
      this._waiting.set(false);
    }
  }
}
