import Button from '@mui/material/Button';
import { EMPTY } from 'rxjs';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { approveCashHandover, refuseCashHandover, takeOverCash } from '#/cash/handover/answerHandover';
import { signedHeldCash } from '#/cash/handover/signedHeldCash';
import { watchHeldCash } from '#/data/heldCash';
import { useWatch } from '#/data/useWatch';
import { ActionButton } from '#/kit/controls/ActionButton';
import { Card } from '#/kit/frames/Card';
import { formatDayMonthTime } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { type CashHandoverRecord, freeCash, heldCash } from '#/model/cashCustody';
import { handsCashOver } from '#/model/rights';
import IconHourglass from '~icons/ic/baseline-hourglass-bottom';
import IconPerson from '~icons/ic/outline-person';
import styles from './OfficeCashCard.module.css';

/** "Çalışanların üzerindeki nakit": what staff say they have handed over, and what they still hold. */
export function OfficeCashCard() {
  const { repository } = useAppState();
  const business = useBusiness();
  const me = useCurrentUser();
  const { isletme } = business;
  const { value: cash } = useWatch(
    () => (isletme ? watchHeldCash(repository) : EMPTY),
    [repository, isletme],
  );
  const waiting = cash?.handovers.filter(({ durum }) => durum === 'bekliyor') ?? [];
  const balances = cash?.balances ?? [];
  if (waiting.length + balances.length === 0) return null;

  return (
    <Card title="Çalışanların üzerindeki nakit">
      <p className={styles.introduction}>Satışçının aldığı nakit, teslimi onaylayınca kasaya girer.</p>
      {waiting.map((handover) => (
        <WaitingHandover key={handover.id} handover={handover} />
      ))}
      {balances.map((balance) => {
        const held = heldCash(balance);
        const { text, color } = signedHeldCash(held);
        const waitsForOffice =
          balance.uid !== me.id && !handsCashOver(business, balance.uid) && freeCash(balance) >= 1;
        return (
          <div key={balance.uid} className={styles.row}>
            <IconPerson className={styles.icon} aria-hidden />
            <div className={styles.texts}>
              <b>{balance.name || 'Çalışan'}</b>
              <small>
                Aldığı {formatLira(balance.taken)} · kasaya geçen {formatLira(balance.handedOver)}
                {held < 0 && ' · fazla teslim'}
              </small>
            </div>
            <b className={styles.amount} style={{ color }}>
              {text}
            </b>
            {waitsForOffice && (
              <ActionButton
                variant="outlined"
                className={styles.answers}
                onClick={() => takeOverCash(repository, balance, cash?.handovers ?? [])}
              >
                Teslim aldım
              </ActionButton>
            )}
          </div>
        );
      })}
    </Card>
  );
}

function WaitingHandover({ handover }: { handover: CashHandoverRecord }) {
  const { repository } = useAppState();
  const { kisiAd, tutar, tarih } = handover;
  return (
    <div className={styles.row}>
      <IconHourglass className={styles.icon} aria-hidden />
      <div className={styles.texts}>
        <b>
          {kisiAd} · {formatLira(tutar)} teslim etti
        </b>
        <small>{formatDayMonthTime(tarih)} · onay bekliyor</small>
      </div>
      <div className={styles.answers}>
        <Button onClick={() => refuseCashHandover(repository, handover)}>Reddet</Button>
        <ActionButton variant="contained" onClick={() => approveCashHandover(repository, handover)}>
          Teslim aldım
        </ActionButton>
      </div>
    </div>
  );
}
