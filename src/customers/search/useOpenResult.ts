/*
 * Leads from a found record to its screen: the returned function chooses by `kind`, with the user
 * and business from app state needed for jobs only.
 */
import { useBusiness, useCurrentUser } from '#/account/appState';
import { openAppointment } from '#/customers/appointments/openAppointment';
import { customerPage } from '#/customers/pages';
import type { SearchResult } from '#/customers/search/globalSearchResults';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import { quotePage } from '#/quotes/pages';

/** Opens what was found. A phone comes back to the results; a window over a desk's screen has done its work. */
export function useOpenResult(): (result: SearchResult) => void {
  const person = useCurrentUser();
  const business = useBusiness();
  const page = usePage();
  const isWide = useIsWideLayout();
  return ({ kind, record }) => {
    // The window goes first, so that the target opens over the screen behind it and not over the
    // search.
    if (isWide) page.close();
    switch (kind) {
      case 'musteri':
        return void pushScreen(customerPage, { customerId: record.id });
      case 'cihaz':
        // A device is shown on its owner's page.
        return void pushScreen(customerPage, { customerId: record.musteriId });
      case 'is':
        return void openAppointment(record, person, business);
      case 'teklif':
        return void pushScreen(quotePage, { quoteId: record.id });
    }
  };
}
