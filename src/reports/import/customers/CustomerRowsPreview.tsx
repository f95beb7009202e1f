import { SectionHeading } from '#/kit/frames/SectionHeading';
import type { StatusTone } from '#/kit/statusTone';
import { formatLira } from '#/kit/text/money';
import { formatPhoneTr } from '#/kit/text/phones';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { StatusNote } from '#/kit/views/StatusNote';
import type { CustomerImportRow, CustomerRowState } from '#/reports/import/customers/customerRows';
import styles from './CustomerRows.module.css';

const mostShown = 30;

interface CustomerRowsPreviewProps {
  rows: readonly CustomerImportRow[];
  wanted: readonly CustomerImportRow[];
  withBalances: boolean;
}

/** The first rows, and of the others those that somebody should look at. */
export function CustomerRowsPreview({ rows, wanted, withBalances }: CustomerRowsPreviewProps) {
  const isWanted = new Set(wanted);
  const odd = rows.slice(mostShown).filter(({ state, ad }) => state !== 'yeni' || ad === '');
  const show = (some: readonly CustomerImportRow[]) =>
    some
      .slice(0, mostShown)
      .map((row) => (
        <PreviewRow key={row.row} row={row} withBalance={withBalances} isLeftOut={!isWanted.has(row)} />
      ));
  return (
    <div>
      <SectionHeading title={rows.length > mostShown ? 'Önizleme (ilk 30)' : 'Önizleme'} />
      {show(rows)}
      {odd.length > 0 && <SectionHeading title={`Dikkat isteyen öteki satırlar (${odd.length})`} />}
      {show(odd)}
      {odd.length > mostShown && (
        <p className={styles.more}>ve {odd.length - mostShown} sorunlu satır daha</p>
      )}
    </div>
  );
}

const marks: Record<CustomerRowState, [tone: StatusTone, text: string] | undefined> = {
  yeni: undefined,
  dosyadaTekrar: ['uyari', 'Tekrar'],
  kayitli: ['uyari', 'Zaten kayıtlı'],
  baskaAdla: ['uyari', 'Başka adla kayıtlı'],
  bos: ['sonuk', 'Boş'],
  bakiyeHatali: ['uyari', 'Bakiye okunamadı'],
};

interface PreviewRowProps {
  row: CustomerImportRow;
  withBalance: boolean;
  isLeftOut: boolean;
}

function PreviewRow({ row, withBalance, isLeftOut }: PreviewRowProps) {
  const { ad, tel, adres, not, isletme, balance, missing } = row;
  const detail = joinNonBlankWithDot([isletme ? 'Şirket' : '', adres, not]);
  const mark = marks[row.state];
  return (
    <div className={isLeftOut ? styles.leftOut : styles.row}>
      <small className={styles.number}>{row.row}</small>
      <span className={styles.texts}>
        <b>{joinNonBlankWithDot([ad || 'Adı yok', formatPhoneTr(tel)])}</b>
        {detail && <small>{detail}</small>}
      </span>
      <span className={missing ? styles.unwritten : styles.side}>
        {withBalance && balance !== 0 && (
          <b className={balance < 0 ? styles.negative : styles.balance}>{formatLira(balance)}</b>
        )}
        {mark && <StatusNote tone={mark[0]}>{mark[1]}</StatusNote>}
      </span>
    </div>
  );
}
