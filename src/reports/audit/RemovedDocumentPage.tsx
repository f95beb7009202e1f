/*
 * Shows one kept document of a customer without a card, for reading. Everything comes in through
 * the props, so the page fetches nothing and has no loading or error state. The facts are printed
 * as they were handed over, while the sums of the items are formatted as lira here. A cancelled
 * document gets a mark above its facts.
 */
import { Card } from '#/kit/frames/Card';
import { pageWidths } from '#/kit/frames/PageScaffold';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { formatLira } from '#/kit/text/money';
import { ListRow } from '#/kit/views/ListRow';
import { Note } from '#/kit/views/Note';
import { RowAmount } from '#/kit/views/RowAmount';
import { StatusNote } from '#/kit/views/StatusNote';
import type { RemovedDocument } from '#/model/removedCustomer';
import styles from './RemovedDocumentPage.module.css';

/**
 * Both values are handed over by the row that was tapped in RemovedCustomerGroupList.
 */
interface RemovedDocumentPageProps {
  document: RemovedDocument;
  /**
   * Taken from the customer's group, as the document is shown here without looking up any card.
   */
  customerName: string;
}

/** A quote, form or payment whose customer has no card any more, to be read. */
export function RemovedDocumentPage({ document, customerName }: RemovedDocumentPageProps) {
  // satirlar are pairs of label and value; kalemler are the items with name, quantity and sum.
  const { tur, baslik, iptal, satirlar, kalemler } = document;
  // The keys contain the index because labels and item names may repeat: two items called "Boru"
  // become "Boru 0" and "Boru 1". A document without items, such as a payment may be, gets no
  // "Kalemler" heading, whereas the card of facts is drawn in any case.
  return (
    <>
      <TopBar title={`${tur} · ${baslik}`} />
      <PageWidthBox maxWidth={pageWidths.liste}>
        <div className={styles.body}>
          <p className={styles.customer}>{customerName} · kartı silindi</p>
          {iptal && (
            <div>
              <StatusNote tone="sonuk">İptal edildi</StatusNote>
            </div>
          )}
          <Card>
            <dl className={styles.facts}>
              {satirlar.map(([label, value], index) => (
                <div key={`${label} ${index}`}>
                  <dt>{label}</dt>
                  <dd>{value}</dd>
                </div>
              ))}
            </dl>
          </Card>
          {kalemler.length > 0 && (
            <section>
              <SectionHeading title="Kalemler" />
              <Card>
                {kalemler.map(({ ad, miktar, tutar }, index) => (
                  <ListRow
                    key={`${ad} ${index}`}
                    title={ad}
                    detail={miktar}
                    trailing={<RowAmount>{formatLira(tutar)}</RowAmount>}
                  />
                ))}
              </Card>
            </section>
          )}
          <Note>Salt okunur: kartı silinen müşterinin belgesi buradan değiştirilmez.</Note>
        </div>
      </PageWidthBox>
    </>
  );
}
