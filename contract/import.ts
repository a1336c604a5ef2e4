/** What a column can hold. */
export type ImportField =
  'transactionDate' | 'userDisplayMerchantName' | 'amount' | 'category' | 'accountName' | 'labels' | 'note';

/** A category of the file, and which of the member's it stands for. */
export interface CategoryMapping {
  id: number;
  name: string;
  parentId: number;
  parentName: string;
  category_display_name: string;
}

/** What each step tells, as JSON in the form. What an earlier step has told still holds. */
export interface ImportRequest {
  /** false: the transactions are made. */
  preview: boolean;
  use_polling_flow?: boolean;
  /** Unknown until the first answer. */
  import_id?: string;
  bypass_existing_duplicate_check?: boolean;
  has_headers?: boolean;
  date_format_string?: string;
  /** By field the key of its column. */
  column_map?: Partial<Record<ImportField, string>>;
  category_map?: Record<string, CategoryMapping>;
  /** By the name in the file; a file without such names has "". */
  account_map?: Record<string, string>;
  /** Lines that came with an earlier file are left out. */
  existing_duplicates_bypass?: boolean;
  /** By the first line of each group: the others are left out. */
  internal_duplicates_bypass?: Record<string, boolean>;
}

/** An amount below 0 was spent. */
export interface ImportSample {
  /** "YYYY-MM-DD". */
  transactionDatetime: string;
  userDisplayMerchantName: string;
  amount: number;
}

/** All that is known of the file so far. */
export interface ImportAnswer {
  import_id: string;
  use_polling_flow: boolean;
  /** By column key. */
  rawFileHeaders: Record<string, string>;
  headersDetected: boolean;
  suggestedFieldsMap: Partial<Record<ImportField, string>>;
  dateFormat: string;
  dateFormatOptions: string[];
  sample: ImportSample[];
  /** The file has none, or all have been found. */
  bypass_category_mapping_screen: boolean;
  mappedCategories: Record<string, CategoryMapping>;
  unmappedCategories: string[];
  accountNames: string[];
  dataRowCount: number;
  wouldBeImported: number;
  errors: { line: number; message: string }[];
  /** Lines that are among the transactions already. */
  existingMatches: number[];
  internalDuplicates: (ImportSample & { lines: number[] })[];
  transactions: ImportSample[];
}

export interface ImportCalls {
  /** A multipart form, the same for each step: the file, and an `ImportRequest` as text. */
  'POST budgeting/transactions/importFlow/:source': {
    params: { source: string };
    data: { file: string; request_json: string };
    answer: ImportAnswer;
  };
}
