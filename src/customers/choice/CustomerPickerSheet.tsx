import { useState } from 'react';
import { useRights } from '#/account/appState';
import { useCustomerSearch } from '#/customers/useCustomerSearch';
import { SearchField } from '#/kit/controls/SearchField';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { SheetAction } from '#/kit/dialogs/SheetAction';
import { AlignedRows } from '#/kit/frames/AlignedRows';
import { ScrollArea } from '#/kit/pages/ScrollArea';
import { formatPhoneTr } from '#/kit/text/phones';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { ListRow } from '#/kit/views/ListRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { LongList } from '#/kit/views/LongList';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import IconPersonAdd from '~icons/ic/outline-person-add-alt';
import IconPersonSearch from '~icons/ic/outline-person-search';
import styles from './CustomerPickerSheet.module.css';

/** A customer, or the name of one who has to be entered first. */
type CustomerPickResult = CustomerRecord | { newCustomer: string };

export function CustomerPickerSheet({ close }: { close: (choice?: CustomerPickResult) => void }) {
  const { canSell } = useRights();
  const hasKeyboard = useIsWideLayout();
  const [query, setQuery] = useState('');
  const searched = query.trim();
  const found = useCustomerSearch(query);

  return (
    <SheetFrame label="Müşteri seç">
      <div className={styles.sheet}>
        <SearchField
          label="Müşteri ara"
          placeholder="Müşteri ara (ad ya da telefon)"
          autoFocus={hasKeyboard}
          value={query}
          onChanged={setQuery}
        />
        <ScrollArea>
          {canSell && (
            <SheetAction
              icon={IconPersonAdd}
              label={searched ? `Yeni müşteri: ${searched}` : 'Yeni müşteri ekle'}
              detail="Kaydedince seçilmiş olarak döner."
              onTap={() => close({ newCustomer: searched })}
            />
          )}
          {!found && <LoadingView />}
          {found?.length === 0 && (
            <IconNoticeRow
              icon={IconPersonSearch}
              message={searched ? `"${searched}" ile kayıtlı müşteri yok.` : 'Henüz müşteri yok.'}
            />
          )}
          {found && found.length > 0 && (
            <AlignedRows>
              <LongList items={found} rowHeight={56}>
                {(one) => (
                  <ListRow
                    isShort
                    title={customerDisplayName(one)}
                    detail={joinNonBlankWithDot([one.ad && formatPhoneTr(one.tel), one.adres])}
                    onTap={() => close(one)}
                  />
                )}
              </LongList>
            </AlignedRows>
          )}
        </ScrollArea>
      </div>
    </SheetFrame>
  );
}
