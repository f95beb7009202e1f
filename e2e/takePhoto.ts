import type { Page } from 'playwright-core';

/** A picture that the page draws itself stands in for the camera's. */
export async function takePhoto(page: Page): Promise<void> {
  const picture = await page.evaluate(() => {
    const canvas = document.createElement('canvas');
    canvas.width = 800;
    canvas.height = 600;
    canvas.getContext('2d')!.fillRect(100, 100, 300, 200);
    return canvas.toDataURL('image/jpeg').split(',')[1]!;
  });
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: /^Fotoğraf çek/ }).click();
  const buffer = Buffer.from(picture, 'base64');
  await (await chooser).setFiles({ name: 'foto.jpg', mimeType: 'image/jpeg', buffer });
  await page.getByRole('img', { name: '1. fotoğraf' }).waitFor();
}
