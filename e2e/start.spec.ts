import { expect, test } from './lumora';

test('the app opens', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByText('Lumora')).toBeVisible();
});
