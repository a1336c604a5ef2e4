import { nativeModules } from '../native/modules';

/**
 * Modules by their public names, for `importModule`. A page doesn't need a name: its row in `routes.ts` loads it.
 */
export const modules = {
  ...nativeModules,
  'shared:/accounts/open-linking': () => import('../shared/accounts/open-linking'),
  'modules:/Pages/about/about-module': () => import('../Pages/about/about-module'),
  'modules:/Pages/best-card/best-card-web-module': () => import('../Pages/best-card/best-card-web-module'),
  'modules:/Pages/calculators/calculators-index-module': () => import('../Pages/calculators/calculators-index-module'),
  'modules:/Pages/calculators/calculators-module': () => import('../Pages/calculators/calculators-module'),
  'modules:/Pages/calculators/outputs/calculator-outputs': () =>
    import('../Pages/calculators/outputs/calculator-outputs'),
  'modules:/Pages/cc-details/cc-details-module': () => import('../Pages/cc-details/cc-details-module'),
  'modules:/Pages/cheap-car-insurance/cheap-car-insurance-module': () =>
    import('../Pages/cheap-car-insurance/cheap-car-insurance-module'),
  'modules:/Pages/credit-cards/chase-freedom': () => import('../Pages/credit-cards/chase-freedom'),
  'modules:/Pages/edu/edu-post-module': () => import('../Pages/edu/edu-post-module'),
  'modules:/Pages/error-pages/not-found-module': () => import('../Pages/error-pages/not-found-module'),
  'modules:/Pages/homepage/homepage-module': () => import('../Pages/homepage/homepage-module'),
  'modules:/Pages/identity-monitoring/breaches-module': () => import('../Pages/identity-monitoring/breaches-module'),
  'modules:/Pages/identity-monitoring/dark-web-module': () => import('../Pages/identity-monitoring/dark-web-module'),
  'modules:/Pages/identity-monitoring/identity-monitoring-module': () =>
    import('../Pages/identity-monitoring/identity-monitoring-module'),
  'modules:/Pages/identity-monitoring/manage-monitoring-alerts-module': () =>
    import('../Pages/identity-monitoring/manage-monitoring-alerts-module'),
  'modules:/Pages/identity-monitoring/passwords-module': () => import('../Pages/identity-monitoring/passwords-module'),
  'modules:/Pages/institutions/attorneys/attorneys-module': () =>
    import('../Pages/institutions/attorneys/attorneys-module'),
  'modules:/Pages/institutions/banks/banks-module': () => import('../Pages/institutions/banks/banks-module'),
  'modules:/Pages/institutions/financial-advisors/financial-advisors-module': () =>
    import('../Pages/institutions/financial-advisors/financial-advisors-module'),
  'modules:/Pages/institutions/insurances/insurances-module': () =>
    import('../Pages/institutions/insurances/insurances-module'),
  'modules:/Pages/institutions/mortgages/mortgages-module': () =>
    import('../Pages/institutions/mortgages/mortgages-module'),
  'modules:/Pages/institutions/real-estate/real-estate-module': () =>
    import('../Pages/institutions/real-estate/real-estate-module'),
  'modules:/Pages/join/address': () => import('../Pages/join/address'),
  'modules:/Pages/join/addtld': () => import('../Pages/join/addtld'),
  'modules:/Pages/join/addtlq': () => import('../Pages/join/addtlq'),
  'modules:/Pages/join/authques': () => import('../Pages/join/authques'),
  'modules:/Pages/join/birthday': () => import('../Pages/join/birthday'),
  'modules:/Pages/join/ccu': () => import('../Pages/join/ccu'),
  'modules:/Pages/join/email': () => import('../Pages/join/email'),
  'modules:/Pages/join/emailverify': () => import('../Pages/join/emailverify'),
  'modules:/Pages/join/income': () => import('../Pages/join/income'),
  'modules:/Pages/join/incorrect': () => import('../Pages/join/incorrect'),
  'modules:/Pages/join/login/login-verify': () => import('../Pages/join/login/login-verify'),
  'modules:/Pages/join/login/resetphone': () => import('../Pages/join/login/resetphone'),
  'modules:/Pages/join/lost-password': () => import('../Pages/join/lost-password'),
  'modules:/Pages/join/name': () => import('../Pages/join/name'),
  'modules:/Pages/join/noreport': () => import('../Pages/join/addtlq'),
  'modules:/Pages/join/notice': () => import('../Pages/join/notice'),
  'modules:/Pages/join/password': () => import('../Pages/join/password'),
  'modules:/Pages/join/phone': () => import('../Pages/join/phone'),
  'modules:/Pages/join/phoneblocked': () => import('../Pages/join/phoneblocked'),
  'modules:/Pages/join/phoneverify': () => import('../Pages/join/phoneverify'),
  'modules:/Pages/join/ppc': () => import('../Pages/join/ppc'),
  'modules:/Pages/join/revalidate': () => import('../Pages/join/revalidate'),
  'modules:/Pages/join/reverify': () => import('../Pages/join/reverify'),
  'modules:/Pages/join/security-check': () => import('../Pages/join/security-check'),
  'modules:/Pages/join/ssn': () => import('../Pages/join/ssn'),
  'modules:/Pages/join/verify-identity': () => import('../Pages/join/verify-identity'),
  'modules:/Pages/marketplace-offer/marketplace-module': () => import('../Pages/marketplace-offer/marketplace-module'),
  'modules:/Pages/news/news-details-page': () => import('../Pages/news/news-details-page'),
  'modules:/Pages/news/news-page': () => import('../Pages/news/news-page'),
  'modules:/Pages/news/news-settings-page': () => import('../Pages/news/news-settings-page'),
  'modules:/Pages/premium/premium-credit-builder-module': () =>
    import('../Pages/premium/premium-credit-builder-module'),
  'modules:/Pages/premium/premium-features-module': () => import('../Pages/premium/premium-features-module'),
  'modules:/Pages/premium/premium-intercept-module': () => import('../Pages/premium/premium-intercept-module'),
  'modules:/Pages/premium/upgrade-module': () => import('../Pages/premium/upgrade-module'),
  'modules:/Pages/products/car-loans-module': () => import('../Pages/products/car-loans-module'),
  'modules:/Pages/products/checking-accounts-module': () => import('../Pages/products/checking-accounts-module'),
  'modules:/Pages/products/home-equity-loan-module': () => import('../Pages/products/home-equity-loan-module'),
  'modules:/Pages/products/mortgage-rates-module': () => import('../Pages/products/mortgage-rates-module'),
  'modules:/Pages/products/personal-loans-module': () => import('../Pages/products/personal-loans-module'),
  'modules:/Pages/products/savings-module': () => import('../Pages/products/savings-module'),
  'modules:/Pages/profile/profile-attorney-module': () => import('../Pages/profile/professional-page'),
  'modules:/Pages/profile/profile-author-module': () => import('../Pages/profile/author-page'),
  'modules:/Pages/profile/profile-bank-module': () => import('../Pages/profile/company-page'),
  'modules:/Pages/profile/profile-financial-module': () => import('../Pages/profile/company-page'),
  'modules:/Pages/profile/profile-financialadvisor-module': () => import('../Pages/profile/professional-page'),
  'modules:/Pages/profile/profile-insurance-module': () => import('../Pages/profile/professional-page'),
  'modules:/Pages/profile/profile-mortgagebroker-module': () => import('../Pages/profile/professional-page'),
  'modules:/Pages/profile/profile-realestateagent-module': () => import('../Pages/profile/professional-page'),
  'modules:/Pages/profile/profile-user-module': () => import('../Pages/profile/member-page'),
  'modules:/Pages/profile/tabs/review-tab-confirm': () => import('../Pages/profile/review-confirm'),
  'modules:/Pages/quillmark/quillmark-credit': () => import('../Pages/quillmark/quillmark-credit'),
  'modules:/Pages/quillmark/quillmark-debt': () => import('../Pages/quillmark/quillmark-debt'),
  'modules:/Pages/quillmark/quillmark-emergency': () => import('../Pages/quillmark/quillmark-emergency'),
  'modules:/Pages/quillmark/quillmark-income': () => import('../Pages/quillmark/quillmark-income'),
  'modules:/Pages/quillmark/quillmark-page': () => import('../Pages/quillmark/quillmark-page'),
  'modules:/Pages/results/ci-results-web-module': () => import('../Pages/results/ci-results-web-module'),
  'modules:/Pages/review-conflict/review-conflict-module': () =>
    import('../Pages/review-conflict/review-conflict-module'),
  'modules:/Pages/search-page/search-page-module': () => import('../Pages/search-page/search-page-module'),
  'modules:/Pages/settings/add-payment-method': () => import('../Pages/settings/add-payment-method'),
  'modules:/Pages/settings/authorized-users': () => import('../Pages/settings/authorized-users/authorized-users'),
  'modules:/Pages/settings/billing': () => import('../Pages/settings/billing/billing'),
  'modules:/Pages/settings/buy': () => import('../Pages/settings/buy'),
  'modules:/Pages/settings/edit-payment-method': () => import('../Pages/settings/edit-payment-method'),
  'modules:/Pages/settings/feedback/feedback-module': () => import('../Pages/settings/feedback/feedback-module'),
  'modules:/Pages/settings/invoice': () => import('../Pages/settings/invoice'),
  'modules:/Pages/settings/legal-module': () => import('../Pages/settings/legal/legal-module'),
  'modules:/Pages/settings/login/login-module': () => import('../Pages/settings/login/login-module'),
  'modules:/Pages/settings/login/security-module': () => import('../Pages/settings/login/security-module'),
  'modules:/Pages/settings/login/sign-in-activity-module': () =>
    import('../Pages/settings/login/sign-in-activity-module'),
  'modules:/Pages/settings/main/settings-main-page': () => import('../Pages/settings/main/settings-main-page'),
  'modules:/Pages/settings/more/settings-more-page': () => import('../Pages/settings/more/settings-more-page'),
  'modules:/Pages/settings/payout-account': () => import('../Pages/settings/payout-account'),
  'modules:/Pages/settings/preferences': () => import('../Pages/settings/preferences/preferences'),
  'modules:/Pages/settings/private-info/private-info-module': () =>
    import('../Pages/settings/private-info/private-info-module'),
  'modules:/Pages/stock/stock-page': () => import('../Pages/stock/stock-page'),
  'modules:/Pages/tasks/tasks-web-module': () => import('../Pages/tasks/tasks-web-module'),
  'modules:/Pages/transactions/budgeting-module': () => import('../Pages/transactions/budget/budgeting-module'),
  'modules:/Pages/transactions/budgeting-settings-module': () =>
    import('../Pages/transactions/budget/budgeting-settings-module'),
  'modules:/Pages/transactions/investments-module': () =>
    import('../Pages/transactions/investments/investments-module'),
  'modules:/Pages/transactions/portfolio-module': () => import('../Pages/transactions/portfolio/portfolio-module'),
  'modules:/Pages/transactions/transactions-categories-module': () =>
    import('../Pages/transactions/sorting/transactions-categories-module'),
  'modules:/Pages/transactions/transactions-import-module': () =>
    import('../Pages/transactions/sorting/transactions-import-module'),
  'modules:/Pages/transactions/transactions-labels-module': () =>
    import('../Pages/transactions/sorting/transactions-labels-module'),
  'modules:/Pages/transactions/transactions-merchant-module': () =>
    import('../Pages/transactions/sorting/transactions-merchant-module'),
  'modules:/Pages/transactions/transactions-recurring-module': () =>
    import('../Pages/transactions/sorting/transactions-recurring-module'),
  'modules:/Pages/transactions/transactions-rules-module': () =>
    import('../Pages/transactions/sorting/transactions-rules-module'),
  'modules:/Pages/velmora/accounts-page/accounts-info-page': () =>
    import('../Pages/velmora/accounts-page/accounts-info-page'),
  'modules:/Pages/velmora/accounts-page/tradeline-match': () =>
    import('../Pages/velmora/accounts-page/tradeline-match'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-auto-page': () =>
    import('../Pages/velmora/accounts-page/tradelines/tradeline-loan-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-bank-page': () =>
    import('../Pages/velmora/accounts-page/tradelines/tradeline-bank-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-cash-page': () =>
    import('../Pages/velmora/accounts-page/tradelines/tradeline-cash-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-cc-page': () =>
    import('../Pages/velmora/accounts-page/tradelines/tradeline-cc-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-collection-page': () =>
    import('../Pages/velmora/accounts-page/tradelines/tradeline-collection-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-estate-page': () =>
    import('../Pages/velmora/accounts-page/tradelines/tradeline-estate-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-home-page': () =>
    import('../Pages/velmora/accounts-page/tradelines/tradeline-home-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-install-page': () =>
    import('../Pages/velmora/accounts-page/tradelines/tradeline-loan-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-inv-page': () =>
    import('../Pages/velmora/accounts-page/tradelines/tradeline-inv-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-loc-page': () =>
    import('../Pages/velmora/accounts-page/tradelines/tradeline-loc-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-other-page': () =>
    import('../Pages/velmora/accounts-page/tradelines/tradeline-other-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-student-page': () =>
    import('../Pages/velmora/accounts-page/tradelines/tradeline-loan-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-unknown-page': () =>
    import('../Pages/velmora/accounts-page/tradelines/tradeline-loc-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-vehicle-page': () =>
    import('../Pages/velmora/accounts-page/tradelines/tradeline-vehicle-page'),
  'modules:/Pages/velmora/credit-analysis/credit-analysis-page': () =>
    import('../Pages/velmora/credit-analysis/credit-analysis-page'),
  'modules:/Pages/velmora/credit-builder/credit-builder-add-page': () =>
    import('../Pages/velmora/credit-builder/credit-builder-add-page'),
  'modules:/Pages/velmora/credit-builder/credit-builder-autopay-settings': () =>
    import('../Pages/velmora/credit-builder/credit-builder-autopay-settings'),
  'modules:/Pages/velmora/credit-builder/credit-builder-closed-credit-account': () =>
    import('../Pages/velmora/credit-builder/credit-builder-closed-credit-account'),
  'modules:/Pages/velmora/credit-builder/credit-builder-confirm-account': () =>
    import('../Pages/velmora/credit-builder/credit-builder-confirm-account'),
  'modules:/Pages/velmora/credit-builder/credit-builder-credit-account': () =>
    import('../Pages/velmora/credit-builder/credit-builder-credit-account'),
  'modules:/Pages/velmora/credit-builder/credit-builder-details-page': () =>
    import('../Pages/velmora/credit-builder/credit-builder-details-page'),
  'modules:/Pages/velmora/credit-builder/credit-builder-page': () =>
    import('../Pages/velmora/credit-builder/credit-builder-page'),
  'modules:/Pages/velmora/credit-builder/credit-builder-payment': () =>
    import('../Pages/velmora/credit-builder/credit-builder-payment'),
  'modules:/Pages/velmora/credit-report/credit-report-main-module': () =>
    import('../Pages/velmora/credit-report/credit-report-main-module'),
  'modules:/Pages/velmora/dashboard/dashboard-page': () => import('../Pages/velmora/dashboard/dashboard-page'),
  'modules:/Pages/velmora/debt-payoff-plan/debt-payoff-plan-module': () =>
    import('../Pages/velmora/debt-payoff-plan/debt-payoff-plan-module'),
  'modules:/Pages/velmora/goal/goal-details-module': () => import('../Pages/velmora/goal/goal-details-module'),
  'modules:/Pages/velmora/goal/goals-module': () => import('../Pages/velmora/goal/goals-module'),
  'modules:/Pages/velmora/investment/investment-dashboard-page': () =>
    import('../Pages/velmora/investment/investment-dashboard-page'),
  'modules:/Pages/velmora/net-worth/net-worth-page': () => import('../Pages/velmora/net-worth/net-worth-page'),
  'modules:/Pages/velmora/old-velmora-page': () => import('../Pages/velmora/old-velmora-page/old-velmora-page'),
  'modules:/Pages/velmora/referral/referral': () => import('../Pages/velmora/referral/referral'),
  'modules:/Pages/velmora/reports/report-details-page': () => import('../Pages/velmora/reports/report-details-page'),
  'modules:/Pages/velmora/reports/reports-page': () => import('../Pages/velmora/reports/reports-page'),
  'modules:/Pages/velmora/spending-trimmer/spending-trimmer-page': () =>
    import('../Pages/velmora/spending-trimmer/spending-trimmer-page'),
  'modules:/Pages/velmora/spending/spending-page': () => import('../Pages/velmora/spending/spending-page'),
  'modules:/Pages/velmora/store/store-page': () => import('../Pages/velmora/store/store-page'),
  'modules:/Pages/velmora/timeline/timeline-page': () => import('../Pages/velmora/timeline/timeline-page'),
};
