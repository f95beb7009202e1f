import { useEffect } from 'react';
import { usePlaceKey } from '#/account/useKeptChoice';
import { customerPage } from '#/customers/pages';
import { fieldJobPage, jobPage, jobReviewPage } from '#/field/pages';
import { appointmentPage, salesMeetingPage } from '#/jobs/pages';
import type { Page } from '#/kit/pages/page';
import { type OpenView, openViews, pushScreen } from '#/kit/pages/pageStack';
import { quotePage } from '#/quotes/pages';
import { productPage } from '#/stock/pages';

/** Those that show one record. What is half written comes back when its editor is opened. */
const recordPages: { readonly [name: string]: unknown } = {
  musteri: customerPage,
  teklif: quotePage,
  randevu: appointmentPage,
  gorusme: salesMeetingPage,
  is: jobPage,
  sonKontrol: jobReviewPage,
  urun: productPage,
  ustaninIsi: fieldJobPage,
};
const mostPages = 3;

type KeptPage = [name: string, props: object];

/** F5, and a tab that the phone had put to sleep, lead back to the records that were open. */
export function useKeptPages(): void {
  const key = usePlaceKey('sayfalar');
  useEffect(() => {
    const kept: KeptPage[] = JSON.parse(sessionStorage.getItem(key) ?? '[]');
    for (const [name, props] of openViews.get().length === 0 ? kept : []) {
      const page = recordPages[name] as Page<object, unknown> | undefined;
      // An update may have taken one away.
      if (page) void pushScreen(page, props);
    }
    return openViews.listen(() => {
      const open = openViews.get().flatMap(keptPage).slice(-mostPages);
      if (open.length > 0) sessionStorage.setItem(key, JSON.stringify(open));
      else sessionStorage.removeItem(key);
    });
  }, [key]);
}

function keptPage({ page, props }: OpenView): KeptPage[] {
  const name = Object.keys(recordPages).find((one) => recordPages[one] === page);
  // The id, and how it is shown; a record that came along may be out of date by then.
  const plain = Object.entries(props).filter(([, value]) => typeof value !== 'object');
  const isStored = plain.some(([prop, value]) => prop.endsWith('Id') && value);
  return name && isStored ? [[name, Object.fromEntries(plain)]] : [];
}
