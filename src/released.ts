// Released names that nothing in the app uses. Other code does, so they stay: the build fails if one is missing.
export {
  TradelineAuto,
  TradelineInstall,
  TradelineStudent,
} from './Pages/velmora/accounts-page/tradelines/tradeline-loan-page';
export { TradelineUnknown } from './Pages/velmora/accounts-page/tradelines/tradeline-loc-page';
export { ClearCreditAccountMainPageData } from './Pages/velmora/credit-builder/credit-builder-data';
export { NgOneLinkRedirect } from './Pages/velmora/velmora-app/ng-one-link-redirect';
export { VelmoraNativeTabs } from './app/tabs/velmora-native-tabs';
export { initAnalytics, setScreenName, triggerCrash } from './native/app-analytics';
export { authFlag, getPasscode, storeCredentials } from './native/app-auth';
export { _GetBackEvent, Navigate, OnPageLoad } from './native/app-events';
export { cancelRequest, deleteHTTP, downloadHTTP, postHTTP, putHTTP, uploadHTTP } from './native/app-http';
export { EnrollReset } from './native/app-notifications';
export { initStripe, loadProducts, loadSubscriptions } from './native/app-purchases';
export { UpdatesCheck, UpdatesInProgress } from './native/app-updater';
export {
  GetAppInfo,
  getAppVersion,
  GetSystemTheme,
  overlaysWebView,
  setStatusBarColor,
  setStatusBarStyle,
  SetTheme,
} from './native/app-utilities';
export { AddEventListener } from './native/modules/keyboard';
export { AddAccountOverlayModule } from './shared/accounts/add-account/add-account-overlay';
export { TradelineLinkingModule } from './shared/accounts/linking/tradeline-linking-overlay';
export { waitForUserAccessToken } from './shared/api/api';
export { GetCreditOptions } from './shared/cards/credit-levels';
export { homeUrl } from './shared/core/addresses';
export { GetStoreProducts } from './shared/data/account-data';
export { ClearHoldingsData } from './shared/data/holdings-data';
export { GetOffersClear } from './shared/data/offers-data';
export { DebtToolEligibilityClear } from './shared/data/profile-data';
export { GetReportAccounts } from './shared/data/report-data';
export { DeferImage } from './shared/directives/images';
export { NGGlide } from './shared/display/carousel/ng-carousel';
export { NgFreeCreditModule } from './shared/display/free-credit';
export {
  CheckboxModule,
  FormSubmitModule,
  ngFormSubmit,
  ngTagModule,
  ngToggleModule,
  RadioModule,
} from './shared/forms/input-fields';
export { ngReadonly } from './shared/forms/readonly';
export { GetQuillpassScopes } from './shared/join/join-module';
export { getTransactionDescription, modifyTransactioData } from './shared/money/_utils';
export { hasTransactionsFromBackgroundImport, isDarkMode } from './shared/session/user-session';
export * from './shared/pixels';
export { NormalizeAddress } from './shared/util/normalize-address';
export { CountDecimals, numberFormat } from './shared/util/numbers';
export {
  arrayForEach,
  getKeyByValue,
  makeArrayUnique,
  objectForEach,
  objectMerge,
  swapArrayPositions,
} from './shared/util/objects';
export { isPWA, isTouchDevice } from './shared/util/platform';
export { generateListTitle, getNumOfFullQna, getQuestionsCount } from './shared/util/product-texts';
export { SlideFilterInit } from './shared/util/slide-filter';
export { stringContainsAny } from './shared/util/string-contains-any';
export { trim } from './shared/util/texts';
export { arrayForEachAsync, cancelAnimationFrame, reqAnimationFrame, tryCatch, yieldToMain } from './shared/util/turns';
export { isAny, isFunction, isStringEmpty, numberBetween } from './shared/util/types';
export { generateUUIDV4 } from './shared/util/uniqid';
export * as utilities from './shared/util/utilities';
