import '@fontsource-variable/plus-jakarta-sans';
import '#/kit/base.css';
import CssBaseline from '@mui/material/CssBaseline';
import { StyledEngineProvider, ThemeProvider, useColorScheme } from '@mui/material/styles';
import { type ReactNode, useEffect } from 'react';
import { flushSync } from 'react-dom';
import { appTheme } from '#/kit/theme';
import { lightenStatusBar } from '#/platform/statusBar';

const darkIsWanted = window.matchMedia('(prefers-color-scheme: dark)');
const wantedMode = () => (darkIsWanted.matches ? 'dark' : 'light');

/** Gives everything inside the application's look, light or dark as the phone is set. */
export function AppTheme({ children }: { children: ReactNode }) {
  return (
    // Material UI's styles come first, so that a class of our own wins over them.
    <StyledEngineProvider injectFirst>
      <ThemeProvider theme={appTheme} defaultMode={wantedMode()} storageManager={null} noSsr>
        <CssBaseline />
        <FollowPhone />
        {children}
      </ThemeProvider>
    </StyledEngineProvider>
  );
}

/** Fades from one picture to the other; single colours would each change at their own pace. */
function FollowPhone() {
  const { setMode } = useColorScheme();
  useEffect(lightenStatusBar, []);
  useEffect(() => {
    function follow() {
      const change = () => flushSync(() => setMode(wantedMode()));
      if (!document.startViewTransition) return change();
      // A page in the background changes without fading.
      document.startViewTransition(change).ready.catch(() => {});
    }
    darkIsWanted.addEventListener('change', follow);
    return () => darkIsWanted.removeEventListener('change', follow);
  }, [setMode]);
  return null;
}
