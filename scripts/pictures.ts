/** Makes the PNG pictures in `assets/img` from the drawings in its `sources`: `npm run pictures`, or only some: `npm run pictures -- dash splash`. */
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { chromium } from 'playwright-core';
import { chromiumPath } from '../test/browser/chromium';

const folder = 'assets/img';

/** Drawn once in full size. All others have half the size on a phone, in three pixel densities. */
const fullSize = ['app-icon', 'app-icon-foreground', 'splash', 'favicon'];

const wanted = process.argv.slice(2);

async function main() {
  const browser = await chromium.launch({ executablePath: chromiumPath() });
  for (const file of readdirSync(`${folder}/sources`)) {
    const name = file.replace('.svg', '');
    if (wanted.length && !wanted.includes(name)) continue;
    const svg = readFileSync(`${folder}/sources/${file}`, 'utf8');
    const [width = 0, height = 0] = ['width', 'height'].map((side) => Number(svg.match(` ${side}="(\\d+)"`)?.[1]));
    for (const density of fullSize.includes(name) ? [2] : [1, 2, 3]) {
      const size = { width: Math.round((width * density) / 2), height: Math.round((height * density) / 2) };
      const page = await browser.newPage({ viewport: size });
      const picture = svg.replace(
        / width="\d+" height="\d+"/,
        ' width="100%" height="100%" preserveAspectRatio="none"',
      );
      await page.setContent(`<body style="margin:0">${picture.replace('<svg', '<svg style="display:block"')}</body>`);
      const suffix = density === 1 || fullSize.includes(name) ? '' : `@${density}x`;
      writeFileSync(`${folder}/${name}${suffix}.png`, await page.screenshot({ omitBackground: true }));
      await page.close();
    }
  }
  await browser.close();
}

main();
