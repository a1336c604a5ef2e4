import type { LocalForms } from './local/forms';

// The sample build replaces this file with local-forms.sample.ts. In production, these forms must not exist, because
// members would enter real cards there.
export const localForms = null as LocalForms | null;
