import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { RootApp } from '#/app/RootApp';
import { tellMissingCode } from '#/app/tellMissingCode';

/** What the oldest Firefox, Chrome and Safari that the build is made for were the first to know, in this order. */
const isNewEnough =
  CSS.supports('selector(:has(a))') &&
  CSS.supports('color', 'color-mix(in srgb, red, red)') &&
  'adoptedStyleSheets' in document;

if (isNewEnough) start();
else {
  document.getElementById('start')!.textContent =
    "Tarayıcın eski, Ortafel bunda çalışmaz. Tarayıcını güncelle; iPhone'da onu iOS güncellemesi yeniler.";
}

function start() {
  tellMissingCode();
  createRoot(document.getElementById('root')!).render(
    <StrictMode>
      <RootApp />
    </StrictMode>,
  );
  // After the first picture, which is a sign-in page or the way to a home.
  requestAnimationFrame(() => import('#/app/startServices').then(({ startServices }) => startServices()));
}
