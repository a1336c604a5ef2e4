export * from './ad-pixel-view';
export * from './ad-pixel-view-service';
export * from './pixel';
export * from './upgrade-tracking';
