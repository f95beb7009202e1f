import type { ReactNode } from 'react';
import { MaintenanceDueRow, PaymentDueRow, WarrantyEndingRow } from '#/app/today/due/dueRows';
import { useDueRecords } from '#/app/today/due/useDueRecords';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { RowsCard } from '#/kit/frames/RowsCard';
import { TopBar } from '#/kit/frames/TopBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { LongList } from '#/kit/views/LongList';
import IconCheck from '~icons/ic/outline-check-circle';
import styles from './duePages.module.css';

export const MaintenanceDuePage = () => (
  <DuePage
    title="Bakımı gelenler"
    emptyTitle="Bakımı gelen cihaz kalmadı"
    emptyMessage="Bakım zamanı gelen cihaz olunca burada görünür."
    items={useDueRecords().maintenance}
  >
    {(due) => <MaintenanceDueRow due={due} />}
  </DuePage>
);

export const WarrantyEndingPage = () => (
  <DuePage
    title="Garantisi bitenler"
    emptyTitle="Garantisi biten iş kalmadı"
    emptyMessage="Garantisi bitmek üzere olan iş olunca burada görünür."
    items={useDueRecords().warranties}
  >
    {(due) => <WarrantyEndingRow due={due} />}
  </DuePage>
);

export const PaymentsDuePage = () => (
  <DuePage
    title="Ödemesi gelenler"
    emptyTitle="Ödemesi gelen iş kalmadı"
    emptyMessage="Müşterinin söylediği ödeme günü gelince burada görünür."
    items={useDueRecords().payments}
  >
    {(due) => <PaymentDueRow due={due} />}
  </DuePage>
);

interface DuePageProps<Item> {
  title: string;
  emptyTitle: string;
  emptyMessage: string;
  items: readonly Item[] | undefined;
  children: (item: Item) => ReactNode;
}

/** Everybody whose time has come, most overdue first. */
function DuePage<Item extends { id: string }>({ items, ...page }: DuePageProps<Item>) {
  return (
    <>
      <TopBar title={page.title} />
      <PageWidthBox>
        {!items && <LoadingView />}
        {items?.length === 0 && (
          <EmptyState icon={IconCheck} title={page.emptyTitle} message={page.emptyMessage} />
        )}
        {items && items.length > 0 && (
          <div className={styles.body}>
            <RowsCard>
              <LongList items={items} rowHeight={76}>
                {page.children}
              </LongList>
            </RowsCard>
          </div>
        )}
      </PageWidthBox>
    </>
  );
}
