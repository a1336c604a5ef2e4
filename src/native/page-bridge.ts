/** Everything from the pages' code that the shell's own modules use. */
export { events as AppEvents } from '../shared/core/events';
export { LocalStorage } from '../shared/core/stored';
export { $http } from '../shared/http/http-module';
export { getSignOn, stayLoggedIn } from '../shared/session/user-session';
