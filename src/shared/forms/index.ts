export { DropDown } from './dropdown';
export { FieldMessage } from './field-message';
export { NumberInput } from './number/number-input';
export { QpField } from './qp/qp-field';
export { Radio } from './toggles/radio';
