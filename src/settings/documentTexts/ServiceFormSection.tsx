/*
 * Draws the settings of the service form: title, terms, thanks, authorised brand and the two
 * switches for terms and regulation notice. Like the section above it on the page, it is fully
 * controlled by "values" and "edit", so a change lives in the page until "Kaydet". The heading
 * carries a button that previews the form with these same unsaved values.
 */
import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { OptionRow } from '#/kit/controls/OptionRow';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { defaultFormTexts } from '#/model/serviceFormTexts';
import type { DocumentSettings } from '#/settings/documentTexts/documentSettings';
import { SampleFormButton } from '#/settings/documentTexts/SampleFormButton';
import styles from './sections.module.css';

interface ServiceFormSectionProps {
  /**
   * Also handed whole to the sample button, which needs the tax and price fields too, though this
   * section doesn't show them.
   */
  values: DocumentSettings;
  /**
   * Merges a few fields into the typed values; resetting the form passes many at once, a text
   * field one.
   */
  edit: (changes: Partial<DocumentSettings>) => void;
}

/**
 * Switching the terms off disables their text field but doesn't empty it. The text stays in the
 * values and is saved along with the switch, so it is there again when the terms are switched back
 * on.
 */
export function ServiceFormSection({ values, edit }: ServiceFormSectionProps) {
  // Puts the default texts back and turns both switches on, in one edit. This changes the screen,
  // not the stored settings: it still has to be saved, and leaving the page without saving drops
  // it.
  const restoreDefaults = () =>
    edit({ ...defaultFormTexts, formSartlarGoster: true, formYonetmelikGoster: true });
  return (
    <>
      <div className={styles.heading}>
        <SectionHeading title="Servis formu" trailing={<SampleFormButton typed={values} />} />
      </div>
      <div className={styles.section}>
        <TextField
          label="Form başlığı"
          value={values.formBaslik}
          onChange={(event) => edit({ formBaslik: event.target.value })}
        />
        <OptionRow
          kind="switch"
          label="Şartları formda göster"
          on={values.formSartlarGoster}
          onChanged={(formSartlarGoster) => edit({ formSartlarGoster })}
        />
        <TextField
          label="Şartlar"
          multiline
          minRows={3}
          maxRows={8}
          disabled={!values.formSartlarGoster}
          value={values.formSartlar}
          onChange={(event) => edit({ formSartlar: event.target.value })}
        />
        <TextField
          label="Teşekkür yazısı"
          value={values.formTesekkur}
          onChange={(event) => edit({ formTesekkur: event.target.value })}
        />
        <TextField
          label="Yetkili servisi olduğun marka (isteğe bağlı)"
          helperText={'Boş bırakırsan belgelerde "Özel servis" yazar (kanun gereği).'}
          value={values.yetkiliServisMarka}
          onChange={(event) => edit({ yetkiliServisMarka: event.target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'words', autoComplete: 'off' } }}
        />
        <OptionRow
          kind="switch"
          label="Yönetmelik bilgilendirmesini formda göster"
          detail="Aynı arıza 1 yıl içinde ücretsiz, değişen parçaya en az 6 ay garanti (Satış Sonrası Hizmetler Yönetmeliği)."
          on={values.formYonetmelikGoster}
          onChanged={(formYonetmelikGoster) => edit({ formYonetmelikGoster })}
        />
        <Button className={styles.restore} onClick={restoreDefaults}>
          Servis formunu varsayılana döndür
        </Button>
      </div>
    </>
  );
}
