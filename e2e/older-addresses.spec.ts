/*
 * Checks that addresses from old links still lead somewhere useful, both for members and for
 * visitors. One table pairs each older address with the one expected now, and both tests walk
 * through it. The signed-in test compares the final address, while the signed-out test only asks
 * for a page or a sign-in form. The checks of address and error text are soft, so one wrong
 * redirect is reported and the loop goes on.
 */
import { expect } from '@playwright/test';
import { test } from './sample.ts';

/** Addresses in old links and emails, and the current address of each page. */
const moved = {
  '/login?from=mail': '/dashboard',
  '/home/budget?tab=income#top': '/budget?tab=income#top',
  '/ng2-page-generic/settings/billing?from=menu': '/settings/billing?from=menu',
  '/ng2-page-generic/news': '/news',
  '/ng2-page-generic/profile/harbor-bank-5301i#reviews': '/profile/harbor-bank-5301i#reviews',
  '/home/best-credit-cards': '/best-credit-cards',
  '/home/cards-for-me?src=mail': '/marketplace/cards-for-me?src=mail',
  '/settings/activity?suspicious=1': '/settings/security?suspicious=1',
  '/ng2-page-generic/settings/referral': '/settings/invite',
  '/marketplace': '/marketplace/cards-for-me',
  '/future-credit-card-need': '/marketplace/cards-for-me',
  '/loan-request': '/marketplace/loan-request',
  '/car-loans-for-me': '/marketplace/cars-for-me',
  '/settings/holidays-savings': '/holiday-budget',
  '/alerts': '/dashboard',
  '/checking-accounts-near-me?sort=fees': '/checking-accounts?loc=Albany,%20NY&sort=fees',
  '/personal-loans-near-me': '/personal-loans?loc=Albany,%20NY',
  '/quill-mark': '/quillmark',
  '/no-report': '/credit-report',
  '/credit-card-calculator': '/credit-card-payoff-calculator',
  '/car-payment-calculator?price=9000': '/car-loan-calculator?price=9000',
  '/cc-details/305': '/d/305',
  '/future-card-plans': '/marketplace/cards-for-me',
  // Nobody has asked lenders yet.
  '/future-loan-plans': '/marketplace/loan-request',
  '/future-car-plans': '/marketplace/cars-for-me',
  '/future-home-plans': '/mortgage-rates',
  '/terms': '/settings/legal/terms',
  '/terms/privacy': '/settings/legal/privacy',
  '/terms/privacy/ccpa': '/settings/legal/ccpa',
  '/terms/cookie-policy': '/settings/legal/cookie-policy',
  '/feedback': '/settings/feedback',
  '/pi-request': '/settings/private-info',
};

test('old addresses lead to the page that they mean', async ({ signedIn: page }) => {
  for (const [older, now] of Object.entries(moved)) {
    await page.goto(older);
    // The whole address counts, including query and fragment: /home/budget?tab=income#top must
    // keep both, while /login?from=mail must arrive without its query.
    await expect.soft(page, older).toHaveURL(now);
    // This also waits until something is rendered. The next check would pass on a page that is
    // still blank.
    await expect(page.getByRole('main')).toBeVisible();
    await expect.soft(page.getByText(/^(Page not found|Oops)/), older).toBeHidden();
  }
});

test('visitors get the same page, or the sign-in that leads there', async ({ page }) => {
  // The added address has no entry in the table, so nothing is claimed about where it leads.
  for (const older of [...Object.keys(moved), '/login?debt_payoff=1']) {
    await page.goto(older);
    // A page may show both a heading and the email field; first() keeps two matches from failing
    // the check.
    await expect(page.getByRole('heading', { level: 1 }).or(page.getByLabel('Email')).first(), older).toBeVisible();
    await expect.soft(page.getByText(/^(Page not found|Oops)/), older).toBeHidden();
  }
});
