export * from './budget-widgets';
export * from './income-widgets';
export * from './share-widgets';
export * from './spending-over-time';
export * from './worth-widgets';
