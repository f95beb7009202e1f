import { SectionHeading } from '#/kit/frames/SectionHeading';
import type { StatusTone } from '#/kit/statusTone';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { StatusNote } from '#/kit/views/StatusNote';
import {
  type CustomerImportRow,
  type CustomerRowState,
  leftOutTexts,
} from '#/reports/import/customers/customerRows';
import styles from './CustomerImportPage.module.css';

interface CustomerImportSummaryProps {
  rows: readonly CustomerImportRow[];
  wanted: readonly CustomerImportRow[];
  /** Those of whom nobody can tell what they owe. */
  leftOut: readonly CustomerImportRow[];
  /** Those whose debt isn't taken: they are there already, or may be. */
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
  const countOf = (state: CustomerRowState) =>
    rows.filter((row) => row.state === state && !row.missing).length;
  const added = wanted.filter(({ missing }) => !missing);
  const owing = added.filter(({ balance }) => balance >= 1);
  const owed = sumOf(owing, ({ balance }) => balance);
  const notes: [StatusTone, count: number, text: string][] = [
    ['bilgi', added.filter(({ isletme }) => isletme).length, 'müşteri şirket olarak eklenecek'],
    ['bilgi', wanted.length - added.length, 'kayıtlı müşterinin eksik telefonu ya da adresi eklenecek'],
    ['uyari', countOf('kayitli'), 'müşteri zaten kayıtlı'],
    ['uyari', countOf('baskaAdla'), 'müşteri başka adla kayıtlı'],
    ['uyari', countOf('dosyadaTekrar'), 'müşteri dosyada tekrar ediyor'],
    ['sonuk', countOf('bos'), 'satırda ad ve telefon yok, atlanır'],
  ];
  if (withBalances) {
    notes.push(
      ['bilgi', owing.length, `müşteride ${formatLira(owed)} açık bakiye`],
      [
        'uyari',
        added.filter(({ balance }) => balance < 0).length,
        'müşteri senden alacaklı; bakiyesi yazılmaz',
      ],
      ['uyari', leftOut.length, 'müşteri aktarılmaz: bakiyesi okunamadı'],
      ['uyari', unwritten.length, 'bakiye yazılmaz: müşterisi kayıtlı ya da tekrar ediyor'],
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
      {wanted.length === 0 && leftOutTexts(leftOut, unwritten).map((text) => <p key={text}>{text}</p>)}
    </div>
  );
}
