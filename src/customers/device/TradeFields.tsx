import TextField from '@mui/material/TextField';
import { otherBrand } from '#/customers/device/deviceForm';
import type { useDeviceEditor } from '#/customers/device/useDeviceEditor';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { capitalizeWords } from '#/kit/text/names';
import { Note } from '#/kit/views/Note';
import { serviceCategoryForDevice } from '#/model/serviceCategories/lookups';

/** What kind of device it is: chosen from the trade's lists, written where they don't have it. */
export function TradeFields({ editor }: { editor: ReturnType<typeof useDeviceEditor> }) {
  const { form, edit, professions, profession, trades } = editor;
  const { turler = [], markalar = [], secenekler = [], secenekEtiketi = '' } = profession ?? {};
  const kindExample =
    serviceCategoryForDevice(trades, undefined, profession)?.deviceTypes[0] ??
    profession?.ad ??
    'Buzdolabı, kombi, kamera';

  return (
    <>
      {professions.length === 0 && (
        <Note>Hesabına henüz bir alan (meslek) açılmamış. Cihazı elle yazabilirsin.</Note>
      )}
      {professions.length > 1 && (
        <>
          <SectionHeading title="Alan" />
          <SingleChoice
            label="Alan"
            options={professions.map(({ id, ad }) => ({ key: id, label: ad }))}
            value={profession?.id}
            onChosen={(id) => {
              if (id !== profession?.id) editor.chooseProfession(professions.find((one) => one.id === id));
            }}
          />
        </>
      )}
      <SectionHeading title="Cihaz türü" />
      {turler.length > 0 && (
        <SingleChoice
          label="Cihaz türü"
          options={turler}
          value={form.writesKind ? undefined : form.tur}
          canBeEmptied
          onChosen={(tur = '') => edit({ tur, writesKind: false })}
        />
      )}
      {form.writesKind && (
        <TextField
          placeholder={`Örn. ${capitalizeWords(kindExample)}`}
          autoComplete="off"
          value={form.tur}
          onChange={({ target }) => edit({ tur: target.value })}
          slotProps={{ htmlInput: { 'aria-label': 'Cihaz türü', autoCapitalize: 'sentences' } }}
        />
      )}
      <SectionHeading title="Marka" />
      {markalar.length > 0 && (
        <SingleChoice
          label="Marka"
          options={markalar}
          value={form.writesBrand ? otherBrand : form.marka}
          canBeEmptied
          onChosen={(marka = '') =>
            edit(marka === otherBrand ? { marka: '', writesBrand: true } : { marka, writesBrand: false })
          }
        />
      )}
      {form.writesBrand && (
        <TextField
          label="Marka adı"
          autoComplete="off"
          value={form.marka}
          onChange={({ target }) => edit({ marka: target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'words' } }}
        />
      )}
      {secenekler.length > 0 && (
        <>
          <SectionHeading title={secenekEtiketi || 'Seçenek'} />
          <SingleChoice
            label={secenekEtiketi || 'Seçenek'}
            options={secenekler}
            value={form.secenek}
            canBeEmptied
            onChosen={(secenek = '') => edit({ secenek })}
          />
        </>
      )}
    </>
  );
}
