/*
 * Drives the public info settings in a browser as a member, a company and a credit union, and
 * checks what the public profile shows afterwards. Some tests get a page that is already signed
 * in, the others sign in with a named account first. Failures are staged with sample.faults just
 * before the click that should meet them, and sample.calls tells what the page really sent. The
 * two scripts at the top are strings for page.evaluate, because canvas and image decoding belong
 * to the browser and not to Node. The last test compares the lists of products that members and
 * visitors get.
 */
import { expect } from '@playwright/test';
import { signIn, test } from './sample.ts';

/** Draws a picture that is twice as wide as high, blue on the left and red on the right. Returns it in Base64. */
const drawing = `(() => {
  const canvas = Object.assign(document.createElement('canvas'), { width: 1600, height: 800 });
  const context = canvas.getContext('2d');
  context.fillStyle = 'blue';
  context.fillRect(0, 0, 800, 800);
  context.fillStyle = 'red';
  context.fillRect(800, 0, 800, 800);
  return canvas.toDataURL('image/png').split(',')[1];
})()`;

/** Returns the size of a picture and the color of its corner. */
const look = (src: string): string => `(async () => {
  const image = Object.assign(new Image(), { src: '${src}' });
  await image.decode();
  const context = new OffscreenCanvas(image.width, image.height).getContext('2d');
  context.drawImage(image, 0, 0);
  const [red, , blue] = context.getImageData(5, 5, 1, 1).data;
  return [image.width, image.height, red > 200 && blue < 50 ? 'red' : 'another'];
})()`;

test("a member's public details appear on their profile", async ({ signedIn: page }) => {
  await page.goto('/settings/main');
  await page.getByRole('link', { name: 'Public Info' }).click();
  // Nothing has been changed yet, so there is nothing to save. The same check after saving shows
  // that the form then takes the saved values as its new starting point.
  await expect(page.getByRole('button', { name: 'Save', exact: true })).toBeDisabled();
  await page.getByLabel('Job title').fill('Admin');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  // Waiting for the refusal also makes sure that the first save has been answered before the field
  // is filled again. The next title still contains "Admin" and is accepted, so the word alone
  // isn't what is refused.
  await expect(page.getByLabel('Job title')).toHaveAccessibleDescription('Please choose another job title.');
  await page.getByLabel('Job title').fill('Admin assistant');
  await page.getByLabel('The whole story').fill('I <b>draw</b> maps.');
  await page.getByLabel('Instagram').fill('social.example/maya');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(page.getByText('Your changes were saved.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Save', exact: true })).toBeDisabled();

  await page.getByRole('link', { name: 'See my public profile' }).click();
  await expect(page.getByRole('heading', { name: 'Maya Torres' })).toBeVisible();
  await expect(page.getByText('Admin assistant')).toBeVisible();
  await expect(page.getByText('I <b>draw</b> maps.')).toBeVisible();
  const details = page.getByRole('region', { name: 'Details' });
  await expect(details).toContainText('Budgeting & Planning');
  // The address was typed without a scheme, and the profile has to add it, or the link would be
  // relative to the site. The locator is strict, so this also requires that the region has exactly
  // one link.
  await expect(details.getByRole('link')).toHaveAttribute('href', 'https://social.example/maya');
});

test('each refused field has to change before the next try', async ({ signedIn: page, sample }) => {
  await page.goto('/settings/public-info');
  const [bio, website] = [page.getByLabel('The whole story'), page.getByLabel('Website')];
  const save = page.getByRole('button', { name: 'Save', exact: true });
  // The sentence has 13 characters with its space, so 400 of them make 5,200, which is over the
  // limit of 5,000.
  await bio.fill('I draw maps. '.repeat(400));
  await save.click();
  await expect(bio).toHaveAccessibleDescription('Please use at most 5,000 characters.');
  await bio.fill('My bank is run by idiots');
  await website.fill('nowhere');
  await save.click();
  // Both fields are refused at once, and the focus goes to the first of them.
  await expect(bio).toBeFocused();
  await expect(website).toHaveAccessibleDescription('Please enter an address such as example.com.');
  await bio.fill('My bank is run by people');
  // Without a value, this checks that the attribute is absent altogether; aria-invalid="false"
  // would fail, too. The mark has to go as soon as the text changes, before the next save.
  await expect(bio).not.toHaveAttribute('aria-invalid');
  await save.click();
  // The website still holds "nowhere", so the corrected story alone isn't enough, and the focus
  // moves on to the field that is left.
  await expect(page.getByText('Failed to save. You have invalid fields.')).toBeVisible();
  await expect(website).toBeFocused();
  await website.fill('maya.example');
  await save.click();
  await expect(page.getByText('Your changes were saved.')).toBeVisible();
  // Save was clicked four times, but only two calls went out, so two of the tries were stopped in
  // the page.
  expect((await sample.calls()).filter(({ name }) => name === 'Settings.SavePublicInfo')).toHaveLength(2);
});

test('a user name is checked while it is typed, and saved if it is free', async ({ signedIn: page, sample }) => {
  await page.goto('/settings/public-info');
  await page.getByRole('button', { name: 'Change user name' }).click();
  const name = page.getByRole('textbox', { name: 'User name' });
  await expect(name).toBeFocused();
  // Each name breaks a different rule. The text box has to stay open after Enter, since the next
  // name goes into the same one.
  for (const [typed, problem] of [
    ['ana.lindqvist', 'Somebody else has this name. Please choose another one.'],
    ['me', 'Please choose a longer name.'],
    ['the_moderator', 'Please choose a name without "moderator".'],
    ['maya!', 'Please use only letters, numbers, underscores and periods.'],
  ] as const) {
    await name.fill(typed);
    await name.press('Enter');
    await expect(name).toHaveAccessibleDescription(problem);
  }
  await name.fill('maya.draws');
  await name.press('Enter');
  // A free name closes the text box, and the focus returns to the button that opened it, so that
  // keyboard users don't lose their place.
  await expect(page.getByRole('button', { name: 'Change user name' })).toBeFocused();

  // In the meantime, somebody else has taken the user name.
  const refusal = { error: true, message: ['error updating username', 'error updating the moon'] };
  // The fault has to be in place before the click. It answers a single call, which is why the
  // later save succeeds without clearing it. Of its two messages, the first belongs to the user
  // name and the second to no field, so the second is shown as it came.
  await sample.faults([{ name: 'Settings.SavePublicInfo', answer: refusal }]);
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(page.getByText('error updating the moon')).toBeVisible();
  // The text box is open again although nobody clicked the button to change the name, and the
  // refusal stands at the field in the page's own words.
  await expect(name).toHaveAccessibleDescription('Please choose another name.');
  await name.fill('maya.draws2');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(page.getByText('Your changes were saved.')).toBeVisible();
  // Loading the page anew drops what it held in memory, so the name that appears must have been
  // stored.
  await page.reload();
  await expect(page.getByText('maya.draws2')).toBeVisible();
});

test('a picture is cropped, sent small, and shown elsewhere', async ({ signedIn: page, sample }) => {
  await page.goto('/settings/public-info');
  const file = page.getByLabel('Add a Picture');
  // The name and the type both claim a PNG, but the bytes are plain text. The page can only notice
  // this by trying to read the picture.
  await file.setInputFiles({ name: 'notes.png', mimeType: 'image/png', buffer: Buffer.from('no picture') });
  await expect(page.getByText('Please choose a picture, such as a photo of you.')).toBeVisible();

  // The picture leaves the browser as Base64 text, since page.evaluate can only return values that
  // can be serialized, and becomes bytes again here.
  const buffer = Buffer.from(await page.evaluate<string>(drawing), 'base64');
  await file.setInputFiles({ name: 'me.png', mimeType: 'image/png', buffer });
  const frame = page.getByRole('group', { name: /^Your picture/ });
  // The box is null if the frame isn't visible, hence the defaults. The mouse takes coordinates of
  // the viewport, so the drag is measured from the corner of the frame.
  const { x = 0, y = 0 } = (await frame.boundingBox()) ?? {};
  // The picture is dragged from its middle to its right end, which is red.
  await page.mouse.move(x + 200, y + 100);
  await page.mouse.down();
  // The pointer goes 300 pixels to the left and ends outside the frame, so the drag has to be
  // followed beyond its edge. The steps produce moves in between, as a hand would.
  await page.mouse.move(x - 100, y + 100, { steps: 3 });
  await page.mouse.up();
  await sample.faults([{ name: 'save_avatar', answer: { error: true } }]);
  await page.getByRole('button', { name: 'Save Picture' }).click();
  await expect(page.getByText('Error saving your avatar... Please try again')).toBeVisible();
  await page.keyboard.press('Escape');
  // The failed attempt must leave the cropped picture in place, because it is sent again here
  // without being chosen or dragged anew.
  await page.getByRole('button', { name: 'Save Picture' }).click();
  await expect(page.getByText('Your picture was saved.')).toBeVisible();

  // The last call is the one that was saved; the attempt that failed went by the same name.
  const sent = (await sample.calls()).findLast(({ name }) => name === 'save_avatar')?.data['image'];
  // A square from the middle of the 1600 by 800 picture would span 400 to 1200 and have a blue
  // corner, as the color changes at 800. A red corner therefore proves that the drag counted. The
  // size shows that the height of 800 was scaled down to 512 before sending.
  expect(await page.evaluate(look(String(sent)))).toEqual([512, 512, 'red']);

  await page.goto('/settings/main');
  await expect(page.locator('qf-avatar img')).toHaveAttribute('src', /avatar/);
});

test('a profile becomes public when its member wants it', async ({ page, sample }) => {
  await page.goto('/applogin');
  await signIn(page, 'sharer');
  await page.goto('/settings/public-info');
  // Until the profile is activated there is no form, and so no button to save it.
  await expect(page.getByRole('button', { name: 'Save', exact: true })).toBeHidden();
  await sample.faults([{ name: 'activate_public_profile', answer: { error: true } }]);
  await page.getByRole('button', { name: 'Activate My Profile' }).click();
  await expect(page.getByText('Error activating your profile... Please try again')).toBeVisible();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Activate My Profile' }).click();
  // The form appears after the second try without loading the page again, and is already filled
  // in.
  await expect(page.getByLabel('First name')).toHaveValue('Ana');
});

test('a company says how to reach it', async ({ page }) => {
  await page.goto('/applogin');
  await signIn(page, 'firm');
  await page.goto('/settings/public-info');
  // A locator is evaluated anew at each use, so the same constant follows the groups as they are
  // added and removed.
  const phones = page.getByRole('group', { name: /^Phone number/ });
  // This would fail with more than one group, so it also proves that the company starts with a
  // single phone number.
  await expect(phones.getByLabel('Number')).toHaveValue('(212) 555-0171');
  await expect(phones.getByLabel('Extension')).toHaveValue('12');
  await page.getByRole('button', { name: 'Add a phone number' }).click();
  await expect(phones).toHaveCount(2);
  // Six digits are too few. The next try has ten digits separated by spaces, which is accepted,
  // and the profile shows them as (212) 555-0172.
  await phones.last().getByLabel('Number').fill('212 555');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(page.getByText('Please enter ten digits for each phone number.')).toBeVisible();
  await phones.last().getByLabel('Number').fill('212 555 0172');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(page.getByText('Your changes were saved.')).toBeVisible();
  await phones.first().getByRole('button', { name: 'Remove' }).click();
  await expect(phones).toHaveCount(1);
  await phones.first().getByRole('button', { name: 'Remove' }).click();
  // Removing the only number that is left empties its fields but keeps the group, so there is
  // still a place to type one.
  await expect(phones.getByLabel('Number')).toHaveValue('');

  await page.getByRole('link', { name: 'See my public profile' }).click();
  // The two removals were never saved, so leaving has to ask first. The profile then still shows
  // the number that was saved before them.
  await page.getByRole('button', { name: 'Discard' }).click();
  await expect(page.getByRole('heading', { name: 'Wolcott & Daughters', exact: true })).toBeVisible();
  await expect(page.getByText('(212) 555-0172')).toBeVisible();
  // The initials skip the ampersand: "Wolcott & Daughters" becomes WD.
  await expect(page.getByText('WD', { exact: true })).toBeVisible();
});

test('a credit union says who can join', async ({ page, sample }) => {
  await page.goto('/applogin');
  await signIn(page, 'union');
  await page.goto('/settings/public-info');
  const save = page.getByRole('button', { name: 'Save', exact: true });
  const [employers, locations] = [
    page.getByLabel('Employers', { exact: true }),
    page.getByLabel('Locations', { exact: true }),
  ];
  // Blank text adds nothing, and neither does a name that is already listed, even in other
  // letters' case and with a space at its end. Both are cleared from the box, and Save stays
  // disabled because the list is the same.
  for (const nothingNew of [' ', 'hudson paper works ']) {
    await employers.fill(nothingNew);
    await employers.press('Enter');
    await expect(employers).toHaveValue('');
  }
  await expect(save).toBeDisabled();
  await employers.fill('Ferry <b>Line</b>');
  await page.getByRole('button', { name: 'Add to Employers' }).click();
  await expect(employers).toBeFocused();
  await page.getByRole('button', { name: 'Remove Hudson Paper Works' }).click();

  await locations.fill('Nowhere');
  await locations.press('Enter');
  // Employers may be any text, but a location has to be one of those offered.
  await expect(locations).toHaveAccessibleDescription('Please choose a place from the list.');
  await save.click();
  // Text that was left in the box without becoming a location blocks the save, so that it doesn't
  // get lost unnoticed.
  await expect(page.getByText('Failed to save. You have invalid fields.')).toBeVisible();
  await locations.fill('Bos');
  await page.getByRole('option', { name: 'Boston, MA' }).click();
  await expect(page.getByRole('button', { name: 'Remove Boston, MA' })).toBeVisible();

  const anyone = page.getByRole('group', { name: 'Can anyone join?' });
  await page.getByLabel('Cost').fill('$50');
  await anyone.getByLabel('No').check();
  await expect(page.getByLabel('Cost')).toBeHidden();
  await anyone.getByLabel('Yes').check();
  // Choosing "No" drops the $50 that was typed: when the field returns, it holds $5.
  await expect(page.getByLabel('Cost')).toHaveValue('$5');
  await page.getByLabel('Cost').fill('$10');

  // The refusal names the list but not the entry, so the page can only lead back to the list and
  // ask the member to look through it.
  const refusal = { error: true, message: ['error updating credit union employerList'] };
  await sample.faults([{ name: 'Settings.SavePublicInfo', answer: refusal }]);
  await save.click();
  await expect(employers).toBeFocused();
  await expect(employers).toHaveAccessibleDescription('Please take out the names that don’t belong here.');
  await page.getByRole('button', { name: 'Remove Canal & Lock Authority' }).click();
  await save.click();
  await expect(page.getByText('Your changes were saved.')).toBeVisible();
  await expect(save).toBeDisabled();

  await page.reload();
  await expect(page.getByLabel('Cost')).toHaveValue('$10');
  // An array checks the number and the order of the buttons as well as their texts, so it also
  // proves that the two employers that were removed stayed away after loading.
  await expect(page.getByRole('button', { name: /^Remove / })).toHaveText([
    'Remove Albany, NY',
    'Remove Boston, MA',
    'Remove Ferry <b>Line</b>',
    'Remove Millrace High School',
  ]);
  await expect(save).toBeDisabled();

  await page.getByRole('link', { name: 'See my public profile' }).click();
  // The s flag lets the dot match line breaks, since other details may stand between the cost and
  // the places.
  await expect(page.getByRole('region', { name: 'Details' })).toContainText(
    /Cost\s*\$10, one-time.*Albany, NY; Boston, MA/s,
  );
  await expect(page.getByRole('region', { name: 'Eligibility' })).toContainText('It appears that you are eligible');
});

test('lists of products have their own pages for members and for visitors', async ({ signedIn: page }) => {
  await page.goto('/settings/main');
  await page.getByRole('link', { name: 'Offers' }).click();
  await page.getByRole('link', { name: 'Personal Loans' }).click();
  await expect(page).toHaveURL(/\/marketplace\/loan/);
  await page.goto('/settings/insurance');
  await page.getByRole('link', { name: 'Renters Insurance' }).click();
  await expect(page.getByRole('radio', { name: 'Renter' })).toBeChecked();
  await page.goto('/settings/main');
  await page.getByRole('link', { name: 'Tools' }).click();
  await expect(page.getByRole('link', { name: 'Calculators' })).toBeVisible();
  // Cookies belong to the browser context, but local storage belongs to the origin of the page and
  // has to be cleared from inside it. Both are done before the next address loads, so that the app
  // starts as it would for a visitor.
  await page.context().clearCookies();
  await page.evaluate(() => localStorage.clear());
  await page.goto('/settings/professionals');
  await expect(page.getByRole('link', { name: 'Insurance Agents' })).toBeVisible();
  await page.getByRole('button', { name: 'More' }).click();
  await expect(page.getByRole('heading', { name: 'More' })).toBeVisible();
  await page.goto('/settings/insurance');
  await page.getByRole('link', { name: 'Renters Insurance' }).click();
  // The same link led the member to a form with "Renter" already chosen; a visitor gets a page
  // with this heading.
  await expect(page.getByRole('heading', { name: 'Renters Insurance Quotes' })).toBeVisible();
});
