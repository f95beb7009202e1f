import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { RootApp } from '#/app/RootApp';

createRoot(document.getElementById('root')!).render(
  <StrictMode>
    <RootApp />
  </StrictMode>,
);

// After the first picture, which is a sign-in page or the way to a home.
requestAnimationFrame(() => import('#/app/startServices').then(({ startServices }) => startServices()));
