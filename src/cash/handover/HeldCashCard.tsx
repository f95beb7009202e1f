import { EMPTY } from 'rxjs';
import { useAppState, useRights } from '#/account/appState';
import { requestCashHandover } from '#/cash/handover/requestCashHandover';
import { signedHeldCash } from '#/cash/handover/signedHeldCash';
import { watchHeldCash } from '#/data/heldCash';
import { useWatch } from '#/data/useWatch';
import { ActionButton } from '#/kit/controls/ActionButton';
import { Card } from '#/kit/frames/Card';
import { formatLira } from '#/kit/text/money';
import { heldCash } from '#/model/cashCustody';
import IconPayments from '~icons/ic/outline-payments';
import styles from './HeldCashCard.module.css';

/** "Üzerimdeki nakit", for staff who take cash but don't keep the desk. Takes no room while they hold none. */
export function HeldCashCard() {
  const { repository } = useAppState();
  // Somebody may be given the desk while the page is open.
  const { usesCashDesk } = useRights();
  const uid = usesCashDesk ? undefined : repository.cashHolderUid;
  const { value: cash } = useWatch(() => (uid ? watchHeldCash(repository, uid) : EMPTY), [repository, uid]);
  const balance = cash?.balances.find((one) => one.uid === uid);
  const answered = cash?.handovers.find(({ durum }) => durum !== 'bekliyor');
  const refused = answered?.durum === 'reddedildi' ? answered : undefined;
  if (!balance && !refused) return null;

  const held = balance ? heldCash(balance) : 0;
  const pending = balance?.pending ?? 0;
  const { text, color } = signedHeldCash(held);
  const sentences = [
    'Müşteriden aldığın nakit kasaya teslim edilince düşer.',
    held < 0 && `Aldığından ${formatLira(-held)} fazla teslim ettin.`,
    pending > 0 && `${formatLira(pending)} teslimin onay bekliyor.`,
    refused && `Son teslim reddedildi${refused.alanAd && ` (${refused.alanAd})`}.`,
  ];
  return (
    <Card title="Üzerimdeki nakit">
      <b className={styles.amount} style={{ color }}>
        {text}
      </b>
      <p className={styles.explanation}>{sentences.filter(Boolean).join(' ')}</p>
      {held - pending > 0 && (
        <ActionButton
          variant="contained"
          startIcon={<IconPayments />}
          onClick={() => requestCashHandover(repository, held - pending)}
        >
          Kasaya teslim et
        </ActionButton>
      )}
    </Card>
  );
}
