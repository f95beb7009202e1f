import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { Card } from '#/kit/frames/Card';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { useNow } from '#/kit/useNow';
import { Note } from '#/kit/views/Note';
import { countCustomerSources } from '#/reports/sources/customerSources';
import styles from './CustomerSourcesPage.module.css';

/** "Müşteriler nereden geliyor": which advertising was worth its money. */
export function CustomerSourcesPage() {
  const customers = useLive(useAppState().customers);
  const now = useNow();
  return (
    <>
      <TopBar title="Müşteriler nereden geliyor" />
      <PageWidthBox>
        <PageColumn gap={10}>
          <Card>
            <table className={styles.table}>
              <thead>
                <tr>
                  <th scope="col">Kaynak</th>
                  <th scope="col">Bu ay · Toplam</th>
                </tr>
              </thead>
              <tbody>
                {countCustomerSources(customers ?? [], now).map(({ source, thisMonth, total }) => (
                  <tr key={source}>
                    <td>{source}</td>
                    <td>{customers ? `${thisMonth} · ${total}` : '—'}</td>
                  </tr>
                ))}
              </tbody>
            </table>
          </Card>
          <Note>Müşteri eklerken "Nereden geldi?" seçilirse burada sayılır.</Note>
        </PageColumn>
      </PageWidthBox>
    </>
  );
}
