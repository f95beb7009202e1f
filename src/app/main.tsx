import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { RootApp } from '#/app/RootApp';

createRoot(document.getElementById('root')!).render(
  <StrictMode>
    <RootApp />
  </StrictMode>,
);
