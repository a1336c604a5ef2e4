import { expect } from '@playwright/test';
import { test } from './sample.ts';

/** Addresses in old links and mails, and the current address of each page. */
const moved = {
  '/home/budget?tab=income#top': '/budget?tab=income#top',
  '/ng2-page-generic/settings/billing?from=menu': '/settings/billing?from=menu',
  '/ng2-page-generic/news': '/news',
  '/ng2-page-generic/profile/harbor-bank-5301i#reviews': '/profile/harbor-bank-5301i#reviews',
  '/home/best-credit-cards': '/best-credit-cards',
  '/home/cards-for-me?src=mail': '/marketplace/cards-for-me?src=mail',
  '/ng2-page-generic/settings/referral': '/settings/invite',
  '/marketplace': '/marketplace/cards-for-me',
  '/future-credit-card-need': '/marketplace/cards-for-me',
  '/loan-request': '/marketplace/loan-request',
  '/car-loans-for-me': '/marketplace/cars-for-me',
  '/settings/holidays-savings': '/holiday-budget',
  '/alerts': '/dashboard',
  '/checking-accounts-near-me?sort=fees': '/checking-accounts?sort=fees',
  '/savings-accounts-near-me': '/savings-accounts',
  '/personal-loans-near-me': '/personal-loans',
};

test('old addresses lead to the page that they mean', async ({ signedIn: page }) => {
  for (const [older, now] of Object.entries(moved)) {
    await page.goto(older);
    await expect.soft(page, older).toHaveURL(now);
    await expect(page.getByRole('main')).toBeVisible();
    await expect.soft(page.getByText(/^(Page not found|Oops)/), older).toBeHidden();
  }
});
