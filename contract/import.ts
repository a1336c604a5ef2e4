/** What a column can hold. */
export type ImportField =
  | 'transactionDate'
  | 'userDisplayMerchantName'
  | 'amount'
  /** Whether the amount was spent or received, in words. */
  | 'transactionType'
  /** Some files have one column for spending and another for income. */
  | 'moneyOut'
  | 'moneyIn'
  | 'category'
  | 'accountName'
  | 'labels'
  | 'note';

export type Direction = 'spending' | 'income';

/** Which of the member's categories a category in the file corresponds to. */
export interface CategoryMapping {
  id: number;
  name: string;
  parentId: number;
  parentName: string;
  category_display_name: string;
}

/** What each step sends, as JSON in the form. Values from earlier steps still apply. */
export interface ImportRequest {
  /** false creates the transactions. */
  preview: boolean;
  use_polling_flow?: boolean;
  /** Unknown until the first answer. */
  import_id?: string;
  bypass_existing_duplicate_check?: boolean;
  has_headers?: boolean;
  date_format_string?: string;
  /** The key of the column for each field. */
  column_map?: Partial<Record<ImportField, string>>;
  /** What the amounts above 0 are, if `asks_direction` is true. Those below 0 are the opposite. */
  positive_amounts?: Direction;
  category_map?: Record<string, CategoryMapping>;
  /** The account for each name in the file. The key is "" if the file has no account names. */
  account_map?: Record<string, string>;
  /** Leaves out lines that were already in an earlier file. */
  existing_duplicates_bypass?: boolean;
  /** Keyed by the first line of each group of duplicates. true leaves out the others. */
  internal_duplicates_bypass?: Record<string, boolean>;
}

/** An amount below 0 was spent. */
export interface ImportSample {
  /** "YYYY-MM-DD". */
  transactionDatetime: string;
  /** The day as the file writes it. Only in `sample`. */
  dateInFile?: string;
  userDisplayMerchantName: string;
  amount: number;
}

/** Everything that is known about the file so far. */
export interface ImportAnswer {
  import_id: string;
  use_polling_flow: boolean;
  /** By column key. */
  rawFileHeaders: Record<string, string>;
  headersDetected: boolean;
  suggestedFieldsMap: Partial<Record<ImportField, string>>;
  dateFormat: string;
  dateFormatOptions: string[];
  /** The amounts are in a single column, so the member says what the positive ones are. */
  asks_direction: boolean;
  /** What they probably are, if the file shows that. */
  likely_direction?: Direction;
  sample: ImportSample[];
  /** The file has no categories, or all of them are matched. */
  bypass_category_mapping_screen: boolean;
  mappedCategories: Record<string, CategoryMapping>;
  unmappedCategories: string[];
  /** Those of them in which nothing was spent. */
  unmappedIncome: string[];
  /** What the member has matched to some of the unmapped ones in earlier files. */
  categoriesBefore: Record<string, CategoryMapping>;
  /** "" stands for lines without a name. */
  accountNames: string[];
  /** The account that each of these names stood for in earlier files. */
  accountsBefore: Record<string, string>;
  dataRowCount: number;
  wouldBeImported: number;
  errors: { line: number; message: string }[];
  /** Lines that are among the member's transactions already. */
  existingMatches: number[];
  internalDuplicates: (ImportSample & { lines: number[] })[];
  /** The accounts with missing transactions: the files know everything until `from`, and then again from `to` on. */
  gaps: { accountId: string; from: string; to: string }[];
  transactions: ImportSample[];
}

export interface ImportCalls {
  /** A multipart form, the same for each step: the file, and the request as JSON. */
  'POST budgeting/transactions/importFlow/:source': {
    params: { source: string };
    data: { file: string; request_json: ImportRequest };
    answer: ImportAnswer;
  };
}
