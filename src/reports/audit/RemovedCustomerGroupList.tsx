/*
 * Shows the kept documents of customers without a card, folded together under each customer. The
 * groups arrive ready made and are drawn in the order given, each with a summary line from
 * removedCustomerDetail. A tap on a document opens its page and hands over the document already at
 * hand together with the customer's name from the group. Nothing is fetched or changed here.
 */
import { PageColumn } from '#/kit/frames/PageColumn';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatNumberTr } from '#/kit/text/numbers';
import { EmptyState } from '#/kit/views/EmptyState';
import { FoldOut } from '#/kit/views/FoldOut';
import { IconBadge } from '#/kit/views/IconBadge';
import type { Icon } from '#/kit/views/icon';
import { ListRow } from '#/kit/views/ListRow';
import { Note } from '#/kit/views/Note';
import { StatusNote } from '#/kit/views/StatusNote';
import type { RemovedCustomerGroup, RemovedDocument } from '#/model/removedCustomer';
import { removedCustomerDetail } from '#/reports/audit/removedCustomerTexts';
import { removedDocumentPage } from '#/reports/pages';
import IconDocument from '~icons/ic/outline-description';
import IconFolderOff from '~icons/ic/outline-folder-off';
import IconPayments from '~icons/ic/outline-payments';
import IconPersonOff from '~icons/ic/outline-person-off';
import IconQuote from '~icons/ic/outline-request-quote';
import styles from './RemovedCustomerGroupList.module.css';

/** How many records of each kind the server looks at. */
const newest = 5000;

/**
 * Has the shape of what RemovedCustomersPage fetches, since that page spreads its result straight
 * into these props.
 */
interface RemovedCustomerGroupListProps {
  groups: readonly RemovedCustomerGroup[];
  /** There were more records than the server looks at. */
  limited: boolean;
}

/**
 * The closing note depends on limited alone, so it also appears under an empty list: no documents
 * among those looked at doesn't mean that there are none. Row keys join collection and id, as the
 * same id may occur in two collections.
 */
export function RemovedCustomerGroupList({ groups, limited }: RemovedCustomerGroupListProps) {
  return (
    <PageColumn gap={10}>
      <Note>
        Kartı silinen müşterinin teklif, servis formu, iş ve tahsilat kayıtları saklanır ama müşteri
        listesinde görünmez. Burada müşteri adıyla toplanır; dokununca açılır, değiştirilmez.
      </Note>
      {groups.length === 0 && (
        <EmptyState icon={IconFolderOff} message="Kartı silinen müşterinin belgesi yok." />
      )}
      {groups.map((group) => (
        <FoldOut
          key={group.anahtar}
          className={styles.group}
          title={
            <>
              <IconBadge icon={IconPersonOff} />
              <span className={styles.texts}>
                <b>{group.ad}</b>
                <small>{removedCustomerDetail(group)}</small>
              </span>
            </>
          }
        >
          {group.belgeler.map((document) => (
            <DocumentRow key={`${document.kol}/${document.id}`} document={document} customerName={group.ad} />
          ))}
        </FoldOut>
      ))}
      {limited && <Note>Çok kayıt var: her türün en yeni {formatNumberTr(newest)} kaydına bakıldı.</Note>}
    </PageColumn>
  );
}

/**
 * By collection name, not by the displayed kind. A collection that is absent here gets the general
 * document icon in DocumentRow.
 */
const icons: Record<string, Icon> = { teklifler: IconQuote, tahsilatlar: IconPayments };

/**
 * The customer's name comes in separately because it belongs to the group; the page that opens
 * needs it beside the document.
 */
function DocumentRow({ document, customerName }: { document: RemovedDocument; customerName: string }) {
  const { kol, baslik, alt, iptal, tur } = document;
  // For example "teklifler" gives the quote icon, while "isler" has no entry and falls back to the
  // document icon.
  const Picture = icons[kol] ?? IconDocument;
  // A cancelled document shows "İptal" in place of its kind, not beside it. The kind can still be
  // read in the title of the page behind the row.
  return (
    <ListRow
      leading={<Picture aria-hidden />}
      title={baslik}
      detail={alt}
      trailing={
        iptal ? <StatusNote tone="sonuk">İptal</StatusNote> : <StatusNote tone="bilgi">{tur}</StatusNote>
      }
      onTap={() => pushScreen(removedDocumentPage, { document, customerName })}
    />
  );
}
