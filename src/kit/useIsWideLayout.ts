import useMediaQuery from '@mui/material/useMediaQuery';

/** The one line between phone and desk. Styles say `@media (min-width: 900px)`. */
export function useIsWideLayout(): boolean {
  return useMediaQuery('(min-width: 900px)', { noSsr: true });
}
