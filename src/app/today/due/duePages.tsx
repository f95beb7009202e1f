/*
 * Three full lists of what is due, each a WaitingPage that gets one list of useDueRecords and
 * draws it with the matching row.
 */
import { MaintenanceDueRow, PaymentDueRow, WarrantyEndingRow } from '#/app/today/due/dueRows';
import { useDueRecords } from '#/app/today/due/useDueRecords';
import { WaitingPage } from '#/app/WaitingPage';

/**
 * The list is live, so a device leaves the page once its records no longer make it due. While they
 * load, items is undefined, which WaitingPage must tell from an empty list.
 */
export const MaintenanceDuePage = () => (
  <WaitingPage
    title="Bakımı gelenler"
    emptyTitle="Bakımı gelen cihaz kalmadı"
    emptyMessage="Bakım zamanı gelen cihaz olunca burada görünür."
    items={useDueRecords().maintenance}
  >
    {(due) => <MaintenanceDueRow due={due} />}
  </WaitingPage>
);

export const WarrantyEndingPage = () => (
  <WaitingPage
    title="Garantisi bitenler"
    emptyTitle="Garantisi biten iş kalmadı"
    emptyMessage="Garantisi bitmek üzere olan iş olunca burada görünür."
    items={useDueRecords().warranties}
  >
    {(due) => <WarrantyEndingRow due={due} />}
  </WaitingPage>
);

export const PaymentsDuePage = () => (
  <WaitingPage
    title="Ödemesi gelenler"
    emptyTitle="Ödemesi gelen iş kalmadı"
    emptyMessage="Müşterinin söylediği ödeme günü gelince burada görünür."
    items={useDueRecords().payments}
  >
    {(due) => <PaymentDueRow due={due} />}
  </WaitingPage>
);
