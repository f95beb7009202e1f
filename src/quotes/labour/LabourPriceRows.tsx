import Button from '@mui/material/Button';
import { useCallback } from 'react';
import { useTrades } from '#/account/useTrades';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { PageColumn } from '#/kit/frames/PageColumn';
import { equalsFoldedTr } from '#/kit/text/turkish';
import { Note } from '#/kit/views/Note';
import { LabourPriceCard } from '#/quotes/labour/LabourPriceCard';
import type { LabourPriceRow } from '#/quotes/labour/labourPriceRow';
import { labourSuggestions } from '#/quotes/labour/labourSuggestions';
import IconInfo from '~icons/ic/outline-info';
import IconAdd from '~icons/ic/round-add';
import styles from './LabourPriceRows.module.css';

interface LabourPriceRowsProps {
  rows: readonly LabourPriceRow[];
  /** The rows were taken over from what technicians earn for each kind of work. */
  fromTariff: boolean;
  newId: () => string;
  /** Takes the rows as they are now, and stays the same function. */
  edit: (change: (rows: readonly LabourPriceRow[]) => LabourPriceRow[]) => void;
}

export function LabourPriceRows({ rows, fromTariff, newId, edit }: LabourPriceRowsProps) {
  const { names, largerJob } = labourSuggestions(useTrades());
  const suggested = names.filter((name) => !rows.some(({ ad }) => equalsFoldedTr(ad.trim(), name)));
  const add = (ad = '') =>
    edit((before) => [...before, { id: newId(), ad, birim: 'iş', fiyat: '', hakedis: '' }]);
  const changeRow = useCallback(
    (row: LabourPriceRow, changed?: LabourPriceRow) =>
      edit((before) => before.flatMap((one) => (one.id === row.id ? (changed ?? []) : one))),
    [edit],
  );
  return (
    <PageColumn>
      <Note>
        Satışçı teklifte işçiliği bu listeden seçer; fiyat listeden gelir, değiştirilemez. Listede olmayan işi
        elle yazar; elle fiyatlı teklif, tutarı onay sınırının altında olsa da patron ya da müdür onayına
        gider. Müşteriye giden "Fiyat listesi" ayrıdır; zammı oraya da yaz.
      </Note>
      <Note>
        "Ustaya": iş başı çalışan ustanın bu işten hak edişi. Satışçı görmez; Hak ediş sayfasında tekliften
        dolu gelir. Fiyatı boş kalem teklifte çıkmaz, yalnız hak edişte kullanılır. Büyük ya da küçük işin
        farkı varsa ayrı kalem aç (ör. "{largerJob}"). Yazılmamış hak ediş varsa önce onu yaz: değişiklik onu
        da etkiler.
      </Note>
      {fromTariff && (
        <p className={styles.tariff}>
          <IconInfo aria-hidden />
          Hak ediş tarifesindeki işler listeye geldi. Müşteri fiyatlarını yazıp kaydet.
        </p>
      )}
      {rows.map((row) => (
        <LabourPriceCard key={row.id} row={row} onChanged={changeRow} />
      ))}
      <Button className={styles.add} startIcon={<IconAdd />} onClick={() => add()}>
        Kalem ekle
      </Button>
      {suggested.length > 0 && (
        <>
          <Note>Mesleğine göre öneriler (dokun, eklensin):</Note>
          <SingleChoice label="Öneriler" options={suggested} value={undefined} onChosen={add} />
        </>
      )}
    </PageColumn>
  );
}
