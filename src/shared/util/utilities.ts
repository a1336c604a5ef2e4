/** Imported as a whole: `import * as utilities from '…/util/utilities'`. */
export * from './env';
export * from './numbers';
export * from './objects';
export * from './platform';
export * from './product-texts';
export * from './query-text';
export * from './slide-filter';
export * from './texts';
export * from './turns';
export * from './types';
export * from './uniqid';
export { convertUtcTimeNumberToEst } from './dates';
