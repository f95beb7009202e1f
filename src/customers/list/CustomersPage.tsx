import { useMemo, useState } from 'react';
import { useAppState, useBusiness, useCurrentUser, useRights } from '#/account/appState';
import { useKeptChoice } from '#/account/useKeptChoice';
import { CustomerBoard } from '#/customers/list/CustomerBoard';
import { CustomerCards, type CustomerListProps } from '#/customers/list/CustomerCards';
import { customerListSubtitle, customersOfThisMonth } from '#/customers/list/customerListTexts';
import { useCustomerFigures } from '#/customers/list/useCustomerFigures';
import { customerEditorPage } from '#/customers/pages';
import { useCustomerSearch } from '#/customers/useCustomerSearch';
import { useLive } from '#/data/useLive';
import { type MenuAction, MoreActionsMenu } from '#/kit/controls/MoreActionsMenu';
import { PageScaffold } from '#/kit/frames/PageScaffold';
import { pushScreen } from '#/kit/pages/pageStack';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import { useNow } from '#/kit/useNow';
import { isCustomerListed } from '#/model/customer';
import { businessDisplayName, isEmployeeUser, isSalesRepresentative } from '#/model/user';
import { customerImportPage, removedCustomersPage } from '#/reports/pages';
import IconPersonAdd from '~icons/ic/outline-person-add-alt';
import IconPersonOff from '~icons/ic/outline-person-off';
import IconUpload from '~icons/ic/round-upload-file';

/** "Müşteriler": on a phone a list, on a wide screen the list beside the chosen customer. */
export function CustomersPage() {
  const business = useBusiness();
  const rights = useRights();
  const person = useCurrentUser();
  const isSalesRep = isSalesRepresentative(person);
  const isWide = useIsWideLayout();
  const now = useNow();
  const figures = useCustomerFigures(now);
  const customers = useLive(useAppState().customers);
  const visible = useMemo(
    () => customers?.filter((one) => isCustomerListed(one, { business, rights })),
    [customers, business, rights.isSalesOnly],
  );
  const subtitle =
    visible &&
    customerListSubtitle(
      { customers: visible, maintenanceDue: figures.maintenanceDue, isWide, isSalesRep },
      now,
    );
  const keyFigures = visible && [
    { value: String(visible.length), label: 'Müşteri' },
    { value: String(customersOfThisMonth(visible, now)), label: 'Bu ay yeni' },
  ];

  return (
    <PageScaffold
      eyebrow={businessDisplayName(business)}
      title="Müşteriler"
      subtitle={subtitle}
      keyFigures={isWide ? [] : keyFigures}
      widthClass={isWide ? 'pano' : 'liste'}
      framed={false}
      eyebrowTrailing={
        !isEmployeeUser(person) && (
          <MoreActionsMenu tooltip="Diğer işlemler" actions={ownerActions} onDarkBackground />
        )
      }
      action={{
        label: 'Müşteri ekle',
        icon: IconPersonAdd,
        onPressed: rights.canSell ? () => pushScreen(customerEditorPage, {}) : undefined,
      }}
    >
      <SearchedCustomers figures={figures} now={now} business={business} canAdd={rights.canSell} />
    </PageScaffold>
  );
}

/**
 * Apart from the page, which needn't be drawn anew with every letter. A tablet that is turned keeps what was searched
 * for, and whose card stood beside the list.
 */
function SearchedCustomers(props: Omit<CustomerListProps, 'query' | 'onSearch' | 'results'>) {
  const [query, setQuery] = useState('');
  const [chosen, setChosen] = useKeptChoice('musteri');
  const results = useCustomerSearch(query);
  const list = { ...props, query, onSearch: setQuery, results };
  return useIsWideLayout() ? (
    <CustomerBoard {...list} chosen={chosen} onChosen={setChosen} />
  ) : (
    <CustomerCards {...list} />
  );
}

const ownerActions: MenuAction[] = [
  {
    label: "Excel'den aktar",
    detail: 'Müşteri listeni tek seferde ekle.',
    icon: IconUpload,
    onSelected: () => void pushScreen(customerImportPage),
  },
  {
    label: 'Kartı silinen müşteriler',
    detail: 'Kartı silinmiş müşterinin teklif, form ve ödemeleri; yalnız okunur.',
    icon: IconPersonOff,
    onSelected: () => void pushScreen(removedCustomersPage, {}),
  },
];
