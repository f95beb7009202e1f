import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { maintenancePeriods } from '#/customers/device/deviceForm';
import { describeServerError } from '#/data/errorTexts';
import { ActionButton } from '#/kit/controls/ActionButton';
import { IconAction } from '#/kit/controls/IconAction';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { Note } from '#/kit/views/Note';
import { Problem } from '#/kit/views/Problem';
import type { ProfessionRecord } from '#/model/profession';
import { type ProfessionForm, professionForm, professionOf } from '#/settings/professions/professionForm';
import { deleteProfession, saveProfession } from '#/settings/professions/professionWrites';
import IconDelete from '~icons/ic/outline-delete';

const fields: {
  key: Exclude<keyof ProfessionForm, 'bakimAy'>;
  label: string;
  placeholder: string;
  lines?: number;
}[] = [
  { key: 'ad', label: 'Meslek adı', placeholder: 'Örn. Kombi servisi' },
  { key: 'turler', label: 'Cihaz türleri', placeholder: 'Kombi, Şofben, Petek', lines: 6 },
  { key: 'markalar', label: 'Markalar', placeholder: 'Baymak, Demirdöküm, Vaillant', lines: 8 },
  {
    key: 'secenekEtiketi',
    label: 'Seçenek düğmelerinin adı',
    placeholder: 'Örn. Kapasite, Kamera sayısı',
  },
  { key: 'secenekler', label: 'Seçenekler', placeholder: '24 kW, 28 kW, 35 kW', lines: 4 },
  { key: 'islemler', label: 'Yapılan işlemler', placeholder: 'Bakım, Montaj, Arıza', lines: 4 },
];

/** Without a profession it makes a new one. */
export function ProfessionEditorPage({ profession }: { profession?: ProfessionRecord }) {
  const { close, isOpen } = usePage();
  const [start] = useState(() => professionForm(profession));
  const [form, setForm] = useState(start);
  const [problem, setProblem] = useState<string>();

  async function save() {
    if (!form.ad.trim()) return setProblem('Meslek adını yaz.');
    setProblem(undefined);
    try {
      await saveProfession(professionOf(form, profession, new Date()), profession);
      close();
      showSnackMessage('Meslek kaydedildi.');
    } catch (error) {
      setProblem(`Kaydedilemedi: ${describeServerError(error)}`);
    }
  }

  async function askToDelete({ id, ad }: ProfessionRecord) {
    const sure = await confirmAction({
      title: 'Meslek silinsin mi?',
      text: `${ad} listeden kalkar. Bu meslekte kayıtlı cihazlar silinmez, ama ustalar yeni cihaz eklerken bu mesleği göremez.`,
    });
    if (!sure || !isOpen()) return;
    try {
      await deleteProfession(id);
      close();
    } catch (error) {
      console.error('Meslek silinemedi: ', error);
    }
  }

  const isDirty = () => fields.some(({ key }) => form[key] !== start[key]) || form.bakimAy !== start.bakimAy;
  return (
    <UnsavedChangesGuard isDirty={isDirty}>
      <TopBar
        title={profession?.ad ?? 'Yeni meslek'}
        actions={
          profession && (
            <IconAction label="Mesleği sil" icon={IconDelete} onClick={() => askToDelete(profession)} />
          )
        }
      />
      <PageWidthBox>
        <PageColumn gap={16}>
          <Note>Listeleri virgülle ayır. Ustalar bunları düğme olarak görür.</Note>
          {fields.map(({ key, label, placeholder, lines }) => (
            <TextField
              key={key}
              label={label}
              placeholder={placeholder}
              multiline={lines !== undefined}
              maxRows={lines}
              value={form[key]}
              onChange={(event) => setForm({ ...form, [key]: event.target.value })}
            />
          ))}
          <div>
            <SectionHeading title="Varsayılan bakım süresi" />
            <SingleChoice
              label="Varsayılan bakım süresi"
              options={maintenancePeriods}
              value={form.bakimAy}
              onChosen={(bakimAy) => setForm({ ...form, bakimAy })}
            />
          </div>
          <Problem>{problem}</Problem>
          <ActionButton variant="contained" onClick={save}>
            Kaydet
          </ActionButton>
        </PageColumn>
      </PageWidthBox>
    </UnsavedChangesGuard>
  );
}
