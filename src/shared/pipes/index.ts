export * from './lists';
export * from './money-format';
export * from './ng-date';
export * from './phone-format';
export * from './replace-date-variables';
export * from './short-number';
