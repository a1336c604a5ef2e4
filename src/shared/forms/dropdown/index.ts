/*
 * Gathers the pickers and their building blocks for import from one place.
 */
import { DropDown } from './dropdown';
import { DropDownBoolean } from './dropdown-boolean';
import { DropDownFilter } from './dropdown-filter';
import { DropDownFilterSearch } from './dropdown-filter-search';
import { DropDownMultiple } from './dropdown-multiple';

export { DropDownComponent } from './dropdown-component';
export { DropDownHead } from './dropdown-head';
export type { Choice } from './dropdown-multiple';
export { OptionList } from './option-list';
/**
 * These are imported first and exported here, because `export … from` creates no local names and
 * the array below needs them.
 */
export { DropDown, DropDownBoolean, DropDownFilter, DropDownFilterSearch, DropDownMultiple };

/** All pickers, for a component's `imports`. */
export const DropDownModule = [
  DropDown,
  DropDownBoolean,
  DropDownFilter,
  DropDownFilterSearch,
  DropDownMultiple,
] as const;
