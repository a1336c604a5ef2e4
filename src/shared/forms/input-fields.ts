/*
 * Bundles form controls into constant arrays for a component's `imports`. The small ones hold a
 * single class, so a component can take just one control, while the last one spreads the drop-down
 * and directive lists into its own.
 */
import { DirectivesModule, FormSubmit } from '../directives';
import { DropDownModule } from './dropdown';
import { Checkbox } from './toggles/checkbox';
import { Radio } from './toggles/radio';
import { Tag } from './toggles/tag';
import { Toggle } from './toggles/toggle';

export { FormSubmit as ngFormSubmit } from '../directives';
export const FormSubmitModule = [FormSubmit] as const;
export const CheckboxModule = [Checkbox] as const;
export const ngTagModule = [Tag] as const;
export const RadioModule = [Radio] as const;
export const ngToggleModule = [Toggle] as const;

/** The controls of a form, for a component's `imports`. */
export const InputFieldsModule = [Checkbox, Tag, Radio, Toggle, ...DropDownModule, ...DirectivesModule] as const;
