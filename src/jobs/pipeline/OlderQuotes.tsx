import Button from '@mui/material/Button';
import { useEffect, useState } from 'react';
import { useAppState } from '#/account/appState';
import { sentQuotesCountAndTotal } from '#/data/quoteQueries';
import { formatNumberTr } from '#/kit/text/numbers';
import type { QuoteRecord } from '#/model/quote';
import styles from './PipelineColumn.module.css';

interface OlderQuotesProps {
  quotes: readonly QuoteRecord[];
  limit: number;
  isLoading: boolean;
  onMore: () => void;
}

/** Below the quotes of a business that has written more than were read: how many still wait among the older ones. */
export function OlderQuotes({ quotes, limit, isLoading, onMore }: OlderQuotesProps) {
  const { repository } = useAppState();
  /** Undefined until the server has answered, null when it couldn't. */
  const [sent, setSent] = useState<number | null>();
  useEffect(() => {
    let isAsked = true;
    void sentQuotesCountAndTotal(repository).then((answer) => isAsked && setSent(answer?.count ?? null));
    return () => {
      isAsked = false;
    };
  }, [repository, limit]);

  if (sent === undefined) return null;
  const older = sent === null ? null : sent - quotes.filter((one) => one.durum === 'gonderildi').length;
  if (older !== null && older <= 0) return null;
  return (
    <div className={styles.muted}>
      {older === null
        ? `Yalnız en yeni ${formatNumberTr(limit)} teklif okundu; daha eskisi olabilir.`
        : `Daha eski ${older} gönderilmiş teklif var.`}
      <Button loading={isLoading} onClick={onMore}>
        Daha eskileri göster
      </Button>
    </div>
  );
}
