export * from './account-types';
export * from './accounts-changed';
export * from './open-linking';
export * from './sync-state';
export * from './syncing/sync-status';
export * from './syncing/tradeline-syncing';
