import { AdapterDateFns } from '@mui/x-date-pickers/AdapterDateFns';
import { LocalizationProvider } from '@mui/x-date-pickers/LocalizationProvider';
import { trTR } from '@mui/x-date-pickers/locales';
import { tr } from 'date-fns/locale/tr';
import type { ReactNode } from 'react';

const texts = trTR.components.MuiLocalizationProvider.defaultProps.localeText;

/** Turkish names and labels for calendar and dial. */
export function PickerTexts({ children }: { children: ReactNode }) {
  return (
    <LocalizationProvider dateAdapter={AdapterDateFns} adapterLocale={tr} localeText={texts}>
      {children}
    </LocalizationProvider>
  );
}
