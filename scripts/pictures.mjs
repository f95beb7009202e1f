// Draws the brand's pictures: `node scripts/pictures.mjs`. They are kept in public/, so nobody needs to run it
// but whoever changes the drawing.

import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';

const root = dirname(dirname(fileURLToPath(import.meta.url)));

/** A spanner that closes the ring of a power switch: things work again. */
const emblem = `
  <g fill="none" stroke="#fff" stroke-linecap="round" stroke-linejoin="round">
    <circle cx="0" cy="0" r="226" stroke-width="9"/>
    <circle cx="0" cy="0" r="168" stroke-width="4"/>
    <path d="M -80 -77 A 111 111 0 1 0 80 -77" stroke-width="26"/>
    <path d="M -27 -134 L -27 -104 A 27 27 0 0 0 27 -104 L 27 -134" stroke-width="20"/>
    <path d="M 0 -70 L 0 42" stroke-width="27"/>
  </g>
  <path id="top" d="M -184 0 A 184 184 0 0 1 184 0" fill="none"/>
  <path id="bottom" d="M -207 0 A 207 207 0 0 0 207 0" fill="none"/>
  <g fill="#fff" font-family="'Plus Jakarta Sans Variable', sans-serif" font-weight="800" text-anchor="middle">
    <text font-size="37" letter-spacing="17"><textPath href="#top" startOffset="50%">ORTAFEL</textPath></text>
    <text font-size="23" letter-spacing="7"><textPath href="#bottom" startOffset="50%">TEKNİK SERVİS</textPath></text>
  </g>
  <g fill="#fff"><circle cx="-197" cy="26" r="6"/><circle cx="197" cy="26" r="6"/></g>`;

const filters = `
  <filter id="leather" x="0" y="0" width="100%" height="100%" color-interpolation-filters="sRGB">
    <feTurbulence type="fractalNoise" baseFrequency="0.028 0.034" numOctaves="5" seed="11" result="grain"/>
    <feDiffuseLighting in="grain" surfaceScale="3.1" diffuseConstant="1.02" lighting-color="#5b4229">
      <feDistantLight azimuth="235" elevation="58"/>
    </feDiffuseLighting>
  </filter>
  <filter id="pressed" x="-10%" y="-10%" width="120%" height="120%" color-interpolation-filters="sRGB">
    <feGaussianBlur in="SourceAlpha" stdDeviation="2.6" result="soft"/>
    <feSpecularLighting in="soft" surfaceScale="7" specularConstant="1.05" specularExponent="19" lighting-color="#ffe2ac" result="shine">
      <feDistantLight azimuth="232" elevation="42"/>
    </feSpecularLighting>
    <feComposite in="shine" in2="SourceAlpha" operator="in" result="edge"/>
    <feFlood flood-color="#a67c3d"/><feComposite in2="SourceAlpha" operator="in" result="bronze"/>
    <feOffset in="soft" dx="3" dy="5"/><feColorMatrix values="0 0 0 0 0  0 0 0 0 0  0 0 0 0 0  0 0 0 .75 0" result="shadow"/>
    <feMerge><feMergeNode in="shadow"/><feMergeNode in="bronze"/><feMergeNode in="edge"/></feMerge>
  </filter>`;

const page = (width, height, drawing) => `<style>body { margin: 0; background: #0e0f12 }</style>
  <svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">
  <defs>${filters}</defs>${drawing}</svg>`;

const seal = page(
  720,
  720,
  `
  <rect width="720" height="720" filter="url(#leather)"/>
  <radialGradient id="light"><stop offset=".3" stop-color="#000" stop-opacity="0"/><stop offset="1" stop-color="#0a0705" stop-opacity=".8"/></radialGradient>
  <rect width="720" height="720" fill="url(#light)"/>
  <g transform="translate(360 360) scale(1.06)" filter="url(#pressed)">${emblem}</g>`,
);

const background = page(
  1040,
  1280,
  `
  <rect width="1040" height="1280" filter="url(#leather)"/>
  <radialGradient id="lamp" gradientUnits="userSpaceOnUse" cx="520" cy="330" r="760">
    <stop offset="0" stop-color="#f3c98a" stop-opacity=".17"/><stop offset=".45" stop-color="#120d09" stop-opacity=".35"/>
    <stop offset="1" stop-color="#0e0f12" stop-opacity=".93"/></radialGradient>
  <rect width="1040" height="1280" fill="url(#lamp)"/>
  <g transform="translate(520 345) scale(1.02)" filter="url(#pressed)">${emblem}</g>
  <linearGradient id="floor" x2="0" y2="1"><stop offset=".38" stop-color="#0e0f12" stop-opacity="0"/><stop offset=".74" stop-color="#0e0f12"/></linearGradient>
  <rect width="1040" height="1280" fill="url(#floor)"/>`,
);

/** For Android, which cuts away a third of its width and lays it on our colour. */
const sign = `<svg xmlns="http://www.w3.org/2000/svg" width="864" height="864" viewBox="-378 -378 756 756">
  <defs>${filters}</defs><g filter="url(#pressed)">${emblem}</g></svg>`;

/** Android tints it: only its shape counts. */
const notification = `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="-150 -150 300 300">
  <g fill="none" stroke="#fff" stroke-linecap="round" stroke-width="34"><path d="M -84 -72 A 111 111 0 1 0 84 -72"/><path d="M -30 -132 L -30 -106 A 30 30 0 0 0 30 -106 L 30 -132" stroke-width="24"/><path d="M 0 -70 L 0 42"/></g></svg>`;

const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
const fontFaces = [
  ['latin-ext', 'U+0100-02FF'],
  ['latin', 'U+0000-00FF'],
].map(([part, range]) => {
  const name = `plus-jakarta-sans-${part}-wght-normal.woff2`;
  const file = join(root, 'node_modules/@fontsource-variable/plus-jakarta-sans/files', name);
  const data = readFileSync(file).toString('base64');
  return `@font-face { font-family: 'Plus Jakarta Sans Variable'; font-weight: 200 800; unicode-range: ${range};
    src: url(data:font/woff2;base64,${data}) }`;
});

async function draw(html, width, height, path, options) {
  const tab = await browser.newPage({ viewport: { width, height } });
  await tab.setContent(`<style>${fontFaces.join('')}</style>${html}`);
  await tab.evaluate(() => document.fonts.ready);
  const file = join(root, path);
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, await tab.screenshot(options));
  await tab.close();
}

await draw(seal, 720, 720, 'public/assets/marka/muhur_deri.jpg', { type: 'jpeg', quality: 82 });
await draw(background, 1040, 1280, 'public/assets/marka/giris_arka.jpg', { type: 'jpeg', quality: 78 });
const onNothing = (drawing) => `<body style="margin:0;background:transparent">${drawing}`;
const transparent = { type: 'png', omitBackground: true };
await draw(onNothing(sign), 864, 864, 'phone/ic_launcher_foreground.png', transparent);
await draw(onNothing(notification), 96, 96, 'phone/ic_bildirim.png', transparent);
await browser.close();
