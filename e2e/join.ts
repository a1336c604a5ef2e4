import { expect, type Page } from '@playwright/test';

export const go = (page: Page) => page.getByRole('button', { name: 'Continue', exact: true }).click();

/** Agrees to the terms of the present step. */
export const agree = (page: Page) => page.getByLabel(/^I (agree|allow)/).check();

/** Types the digits of a code that was mailed or texted. */
export async function code(page: Page, digits: string): Promise<void> {
  await page.getByRole('group').getByRole('textbox').first().click();
  await page.keyboard.type(digits);
}

/** Answers the last questions, starting with the income. */
export async function finish(page: Page): Promise<void> {
  await page.getByLabel('Yearly income').pressSequentially('62000');
  await go(page);
  const no = page.getByRole('button', { name: 'No', exact: true });
  await expect(no).toBeVisible();
  const question = page.getByRole('heading').first();
  const first = await question.innerText();
  await no.click(); // This answers the question about a checking account, or about a deposit.
  await expect(question).not.toHaveText(first);
  if (await no.isVisible()) await no.click();
  await page.getByLabel('Monthly expenses').pressSequentially('2400');
  await page.getByLabel('Savings').pressSequentially('3000');
  await page.getByLabel('Age at which').pressSequentially('60');
  await go(page);
}

/** Answers the questions from the address up to the phone number. */
export async function answerUpToPhone(page: Page, phone: string): Promise<void> {
  await page.getByLabel('Street address').fill('12 Elm St');
  await page.getByLabel('City').fill('Albany');
  await page.getByLabel('State').fill('ny');
  await page.getByLabel('Zip code').fill('12207');
  await go(page);
  await page.getByLabel('Birthday').fill('4/12/1988');
  await go(page);
  await page.getByLabel('Cell phone number').fill(phone);
  await go(page);
}

/** Answers everything that comes after the password. */
export async function introduce(page: Page, phone: string): Promise<void> {
  await page.getByLabel('First name').fill('Nia');
  await page.getByLabel('Last name').fill("O'Dell");
  await go(page);
  await answerUpToPhone(page, phone);
  await expect(page.getByText('Please enter the 6-digit code that we just')).toBeVisible();
  await code(page, '135790');
  await page.getByLabel('Social Security number').fill('987-65-4320');
  await agree(page);
  await go(page);
  await finish(page);
}

/** Signs up from the first step to the last answer, without a detour. */
export async function joinAtOnce(page: Page, email: string, phone: string): Promise<void> {
  await page.getByLabel('Email').fill(email);
  await agree(page);
  await page.getByRole('button', { name: 'Sign Up' }).click();
  await expect(page.getByRole('button', { name: 'Resend Code' })).toBeVisible();
  await code(page, '246810');
  await page.getByLabel('Password', { exact: true }).fill('Brand-New7');
  await page.getByLabel('Confirm password').fill('Brand-New7');
  await go(page);
  await introduce(page, phone);
}
