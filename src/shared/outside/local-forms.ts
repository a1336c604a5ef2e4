import type { LocalForms } from './local/forms';

// The sample build puts local-forms.sample.ts in place of this file. Nobody's real card belongs into a form of ours.
export const localForms = null as LocalForms | null;
