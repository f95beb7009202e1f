import Button from '@mui/material/Button';
import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { depotStateNote } from '#/jobs/editor/depotList';
import { MaterialLineRow } from '#/jobs/editor/MaterialLineRow';
import { askMaterialLine } from '#/jobs/editor/MaterialLineSheet';
import { withMaterialLine } from '#/jobs/editor/materialLines';
import type { AppointmentEditor } from '#/jobs/editor/useAppointmentEditor';
import { WarningLine } from '#/jobs/editor/WarningLine';
import { withEntry, withoutEntry } from '#/kit/controls/editList';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { Note } from '#/kit/views/Note';
import { StatusNote } from '#/kit/views/StatusNote';
import { withDepotStockMatch } from '#/model/materialLine';
import { tradeExampleTexts } from '#/model/serviceCategories/lookups';
import { askStockCardFields } from '#/stock/askStockCardFields';
import { pickStockItem } from '#/stock/pickStockItem';
import IconStock from '~icons/ic/outline-inventory-2';
import IconWarning from '~icons/ic/outline-warning-amber';
import IconAdd from '~icons/ic/round-add';
import styles from './MaterialListSection.module.css';

export function MaterialListSection({ editor }: { editor: AppointmentEditor }) {
  const { form, rights } = editor;
  if (!rights.isTeam || form.tur !== 'is') return null;
  return rights.sendsToDepot ? <DepotList editor={editor} /> : <DepotNotice editor={editor} />;
}

function DepotList({ editor }: { editor: AppointmentEditor }) {
  const { form, changeMaterials, opened, depotRequest, sentMaterials, unsentMaterial, trades, device } =
    editor;
  const cards = useLive(useAppState().activeStockCards) ?? [];
  const request = depotRequest === 'unread' ? null : depotRequest;
  const isEditable = sentMaterials === null;
  const lines = sentMaterials ?? form.materials;

  async function editMaterialLine(place?: number) {
    const [example = ''] = tradeExampleTexts(trades, device).materials.split(',');
    const line = await askMaterialLine({ line: lines[place ?? -1], example: example.trim() });
    if (!line) return;
    const { materials, replaced } = withMaterialLine(lines, place, line);
    changeMaterials(materials, lines);
    if (replaced) {
      const quantity = formatQuantityWithUnit(line.birim, line.miktar);
      showSnackMessage(`${line.ad} listede zaten vardı; miktarı ${quantity} oldu.`);
    }
  }

  async function matchMaterialLineToStock(place: number) {
    const line = lines[place]!;
    const card = await pickStockItem(line.ad);
    const linked = card && (await askStockCardFields(line, card));
    if (linked) changeMaterials(withEntry(lines, place, { ...line, ...linked }), lines);
  }

  return (
    <section className={styles.box} aria-label="Malzeme listesi">
      <div className={styles.heading}>
        <IconStock aria-hidden />
        <h2 className={styles.title}>Malzeme listesi · depoya gider</h2>
        {request && (
          <StatusNote tone={depotStateNote(request).tone}>{depotStateNote(request).text}</StatusNote>
        )}
      </div>
      <Note>{helpText(isEditable, Boolean(opened.quote?.malzemeler.length))}</Note>
      {unsentMaterial && <WarningLine icon={IconWarning}>{unsentMaterial}</WarningLine>}
      {lines.length === 0 && <IconNoticeRow icon={IconStock} message="Henüz malzeme yok." />}
      <ul className={styles.rows}>
        {lines.map((line, place) => {
          const shown = withDepotStockMatch(line, request?.kalemler ?? []);
          return (
            <MaterialLineRow
              key={place}
              line={shown}
              card={cards.find((one) => one.id === shown.stokId)}
              editing={
                isEditable && {
                  edit: () => editMaterialLine(place),
                  match: () => matchMaterialLineToStock(place),
                  remove: () => changeMaterials(withoutEntry(lines, place), lines),
                }
              }
            />
          );
        })}
      </ul>
      {isEditable && (
        <Button className={styles.add} startIcon={<IconAdd />} onClick={() => editMaterialLine()}>
          Malzeme ekle
        </Button>
      )}
    </section>
  );
}

function helpText(isEditable: boolean, isFromQuote: boolean): string {
  if (!isEditable) {
    return 'Depo listeyi hazırladı; artık değişmez. Eksik çıkarsa usta sahadan "Ek malzeme iste" der.';
  }
  return isFromQuote
    ? 'Teklifteki malzeme listeye geldi; yeniden yazma, yalnız eksik varsa ekle. Kaydedince tek liste olarak depoya gider, teslimde stoktan düşer.'
    : 'Keşifte çıkan malzemeyi yaz. Kaydedince depoya gider; depo hazırlayıp ustaya teslim eder, teslimde stoktan düşer.';
}

/** Others leave the list alone; they read that the sold material is taken care of. */
function DepotNotice({ editor: { form, opened } }: { editor: AppointmentEditor }) {
  const { appointment, quote } = opened;
  const count = form.materials.length;
  if (count === 0 || !(appointment?.teklifId ?? quote)) return null;
  const message = appointment?.malzemeTalepId
    ? `Teklifteki ${count} kalem depoya gitti.`
    : `Teklifteki ${count} kalem kaydedince depoya gider; depo hazırlar.`;
  return <IconNoticeRow icon={IconStock} message={message} />;
}
