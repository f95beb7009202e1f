import { SectionHeading } from '#/kit/frames/SectionHeading';
import type { StatusTone } from '#/kit/statusTone';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { StatusNote } from '#/kit/views/StatusNote';
import type { CustomerImportRow, CustomerRowState } from '#/reports/import/customers/customerRows';
import styles from './CustomerImportPage.module.css';

interface CustomerImportSummaryProps {
  rows: readonly CustomerImportRow[];
  wanted: readonly CustomerImportRow[];
  /** Those of whom nobody can tell what they owe. */
  leftOut: readonly CustomerImportRow[];
  /** Those whose debt isn't taken: they are there already. */
  unwritten: readonly CustomerImportRow[];
  withBalances: boolean;
}

export function CustomerImportSummary({
  rows,
  wanted,
  leftOut,
  unwritten,
  withBalances,
}: CustomerImportSummaryProps) {
  const countOf = (state: CustomerRowState) => rows.filter((row) => row.state === state).length;
  const owing = wanted.filter(({ balance }) => balance >= 1);
  const owed = sumOf(owing, ({ balance }) => balance);
  const notes: [StatusTone, count: number, text: string][] = [
    ['bilgi', wanted.filter(({ isletme }) => isletme).length, 'müşteri şirket olarak eklenecek'],
    ['uyari', countOf('kayitli'), 'müşteri zaten kayıtlı'],
    ['uyari', countOf('dosyadaTekrar'), 'telefon dosyada tekrar ediyor'],
    ['sonuk', countOf('bos'), 'satırda ad ve telefon yok, atlanır'],
  ];
  if (withBalances) {
    notes.push(
      ['bilgi', owing.length, `müşteride ${formatLira(owed)} açık bakiye`],
      [
        'uyari',
        wanted.filter(({ balance }) => balance < 0).length,
        'müşteri senden alacaklı; bakiyesi yazılmaz',
      ],
      ['uyari', leftOut.length, 'müşteri aktarılmaz: bakiyesi okunamadı'],
      ['uyari', unwritten.length, 'bakiye yazılmaz: müşterisi zaten kayıtlı'],
    );
  }
  return (
    <div>
      <SectionHeading title="Özet" />
      <div className={styles.notes}>
        <StatusNote tone="tamam">{wanted.length} müşteri aktarılacak</StatusNote>
        {notes.map(
          ([tone, count, text]) =>
            count > 0 && (
              <StatusNote key={text} tone={tone}>
                {count} {text}
              </StatusNote>
            ),
        )}
      </div>
    </div>
  );
}
