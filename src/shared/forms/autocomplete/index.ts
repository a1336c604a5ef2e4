/*
 * Gathers what other code may import from the autocomplete folder.
 */
import { AutoComplete } from './auto-complete-directive';
import { ngAutoCompleteInput } from './ng-auto-complete-input';

export { autoComplete, type AutoCompleteOptions } from './auto-complete';
export type { SuggestionSource } from './auto-complete-directive';
export type { TypedTerm } from './ng-auto-complete-input';
export type { Suggestion } from './suggestion';
export { AutoComplete, ngAutoCompleteInput };

/**
 * Lets a component add both to its `imports` with one name.
 */
export const AutoCompleteModule = [AutoComplete, ngAutoCompleteInput] as const;
