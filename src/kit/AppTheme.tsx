import '@fontsource-variable/plus-jakarta-sans';
import '#/kit/base.css';
import CssBaseline from '@mui/material/CssBaseline';
import { StyledEngineProvider, ThemeProvider } from '@mui/material/styles';
import { type ReactNode, useEffect } from 'react';
import { appTheme } from '#/kit/theme';

/** Gives everything inside the application's look, light or dark as the phone is set. */
export function AppTheme({ children }: { children: ReactNode }) {
  useEffect(() => {
    // From now on a change between light and dark fades. Before, the first picture would fade in.
    const frame = requestAnimationFrame(() => document.documentElement.classList.add('fadesBetweenThemes'));
    return () => cancelAnimationFrame(frame);
  }, []);

  return (
    // Material UI's styles come first, so that a class of our own wins over them.
    <StyledEngineProvider injectFirst>
      <ThemeProvider theme={appTheme} defaultMode="system" storageManager={null} noSsr>
        <CssBaseline />
        {children}
      </ThemeProvider>
    </StyledEngineProvider>
  );
}
