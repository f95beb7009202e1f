import { useAppState, useRights } from '#/account/appState';
import { ActionButton } from '#/kit/controls/ActionButton';
import { StatusNote } from '#/kit/views/StatusNote';
import { acceptGoodsOfInvoice } from '#/materials/depot/acceptGoodsOfInvoice';
import { handOverToCustomer } from '#/materials/depot/handOver';
import { goodsTexts } from '#/materials/depot/requestTexts';
import { MaterialLineRows } from '#/materials/MaterialLineRow';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { isReceiptRequest } from '#/model/materialRequestState';
import IconBag from '~icons/ic/outline-shopping-bag';
import IconInbox from '~icons/ic/round-move-to-inbox';
import styles from './RequestCard.module.css';

/** A wholesaler's goods that are on their way, or sold goods that the customer fetches. */
export function ReceiptOrSaleRequestCard({ request }: { request: MaterialRequestRecord }) {
  const session = useAppState();
  const { managesStock } = useRights();
  const isReceipt = isReceiptRequest(request);
  const { title, status, detail } = goodsTexts(request);
  const Picture = isReceipt ? IconInbox : IconBag;
  return (
    <article className={styles.card} aria-label={title}>
      <div className={styles.head}>
        <Picture aria-hidden />
        <h2>{title}</h2>
        <StatusNote tone="uyari">{status}</StatusNote>
      </div>
      <p className={styles.detail}>{detail}</p>
      {request.stokUyari && <p className={styles.stockWarning}>{request.stokUyari}</p>}
      <MaterialLineRows lines={request.kalemler} />
      {managesStock ? (
        <ActionButton
          variant="contained"
          startIcon={<Picture />}
          onClick={() => (isReceipt ? acceptGoodsOfInvoice : handOverToCustomer)(session, request)}
        >
          {isReceipt ? 'Malı say, teslim al' : 'Müşteriye teslim ettim'}
        </ActionButton>
      ) : (
        <p className={styles.othersTask}>Depo teslim edecek</p>
      )}
    </article>
  );
}
