import { useMemo, useState } from 'react';
import { useAppState, useBusiness, useCurrentUser, useRights } from '#/account/appState';
import { CustomerBoard } from '#/customers/list/CustomerBoard';
import { CustomerCards } from '#/customers/list/CustomerCards';
import { customerListSubtitle, customersOfThisMonth } from '#/customers/list/customerListTexts';
import { useCustomerFigures } from '#/customers/list/useCustomerFigures';
import { customerEditorPage } from '#/customers/pages';
import { useLive } from '#/data/useLive';
import { PageScaffold } from '#/kit/frames/PageScaffold';
import { pushScreen } from '#/kit/pages/pageStack';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import { useNow } from '#/kit/useNow';
import { customerMatchesQuery, isCustomerListed } from '#/model/customer';
import { isSalesRepresentative } from '#/model/user';
import IconPersonAdd from '~icons/ic/outline-person-add-alt';

/** "Müşteriler": on a phone a list, on a wide screen the list beside the chosen customer. */
export function CustomersPage() {
  const business = useBusiness();
  const rights = useRights();
  const isSalesRep = isSalesRepresentative(useCurrentUser());
  const isWide = useIsWideLayout();
  const now = useNow();
  const figures = useCustomerFigures(now);
  const customers = useLive(useAppState().customers);
  const [query, setQuery] = useState('');

  const visible = useMemo(
    () => customers?.filter((one) => isCustomerListed(one, { business, rights })),
    [customers, business, rights],
  );
  const results = useMemo(
    () =>
      query.trim()
        ? customers?.filter(
            (one) => isCustomerListed(one, { business, rights }, true) && customerMatchesQuery(one, query),
          )
        : visible,
    [customers, visible, business, rights, query],
  );
  const list = { query, onSearch: setQuery, results, figures, now, isSalesRep, canAdd: rights.canSell };

  return (
    <PageScaffold
      eyebrow={business.firmaAdi || business.kullaniciAdi}
      title="Müşteriler"
      subtitle={
        visible &&
        customerListSubtitle(
          { customers: visible, maintenanceDue: figures.maintenanceDue, isWide, isSalesRep },
          now,
        )
      }
      keyFigures={
        isWide || !visible
          ? []
          : [
              { value: String(visible.length), label: 'Müşteri' },
              { value: String(customersOfThisMonth(visible, now)), label: 'Bu ay yeni' },
            ]
      }
      widthClass={isWide ? 'pano' : 'liste'}
      framed={false}
      action={{
        label: 'Müşteri ekle',
        icon: IconPersonAdd,
        onPressed: rights.canSell ? () => pushScreen(customerEditorPage, {}) : undefined,
      }}
    >
      {isWide ? <CustomerBoard {...list} /> : <CustomerCards {...list} />}
    </PageScaffold>
  );
}
