import { writeFile } from 'node:fs/promises';
import { chromium } from 'playwright-core';

/** Headless Chromium is the one renderer: whatever it shows is what gets saved. */
export async function withBrowser(work) {
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium' });
  try {
    return await work(new Renderer(browser));
  } finally {
    await browser.close();
  }
}

class Renderer {
  constructor(browser) {
    this.browser = browser;
  }

  /** Saves markup as a picture of width × height points at the given scale. The file name chooses PNG or JPEG. */
  async save(path, markup, { width, height, scale = 1, quality = 82 }) {
    const page = await this.browser.newPage({
      viewport: { width: Math.ceil(width), height: Math.ceil(height) },
      deviceScaleFactor: scale,
    });
    await page.setContent(`<style>body{margin:0}svg{display:block}</style>${markup}`);
    await page.evaluate(() => document.fonts.ready);
    const jpeg = path.endsWith('.jpg');
    const picture = await page.screenshot({
      omitBackground: !jpeg,
      ...(jpeg ? { type: 'jpeg', quality } : { type: 'png' }),
    });
    await page.close();
    await writeFile(path, picture);
  }
  /** Draws one frame after the other and hands each on as a PNG. */
  async film({ width, height, scale, frames, draw }, take) {
    const page = await this.browser.newPage({ viewport: { width, height }, deviceScaleFactor: scale });
    await page.setContent('<style>body{margin:0}svg{display:block}</style><main></main>');
    for (let i = 0; i < frames; i++) {
      await page.evaluate((markup) => (document.querySelector('main').innerHTML = markup), draw(i));
      await take(await page.screenshot({ type: 'png' }));
    }
    await page.close();
  }
}
