import TextField from '@mui/material/TextField';
import { useRef, useState } from 'react';
import { useBusiness } from '#/account/appState';
import { saveBusinessSettings } from '#/account/saveBusinessSettings';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { Note } from '#/kit/views/Note';
import { contractPlaceholders } from '#/model/contractText';
import { contractTextIsTooLong } from '#/quotes/salesContract/contractTexts';
import styles from './ContractTextSettingsPage.module.css';

/** The business's own sales contract. Without a text, quotes are sold without one. */
export function ContractTextSettingsPage() {
  const business = useBusiness();
  const { close } = usePage();
  const [opened] = useState(business.sozlesmeMetni);
  const [text, setText] = useState(opened);
  const field = useRef<HTMLTextAreaElement>(null);
  const hasCursor = useRef(false);

  function insertPlaceholderAtCursor(placeholder: string) {
    const area = field.current!;
    const end = area.value.length;
    const [from, to] = hasCursor.current ? [area.selectionStart, area.selectionEnd] : [end, end];
    area.setRangeText(placeholder, from, to, 'end');
    area.focus();
    setText(area.value);
  }

  function saveContractText() {
    const written = text.trim();
    if (contractTextIsTooLong(written)) return showSnackMessage('Metin çok uzun (en çok 20.000 harf).');
    saveBusinessSettings(business, { sozlesmeMetni: written });
    close();
    showSnackMessage(
      written
        ? 'Sözleşme kaydedildi; teklif onaylanırken imzalatılır.'
        : 'Sözleşme kaldırıldı; satışta sözleşme adımı çıkmaz.',
    );
  }

  return (
    <UnsavedChangesGuard isDirty={() => text.trim() !== opened.trim()}>
      <TopBar title="Satış sözleşmesi" />
      <PageWidthBox>
        <PageColumn>
          <Note>
            Kendi sözleşme metnini yapıştır. Müşteri teklifi bağlantıdan onaylarken metni okur, isterse
            imzalar (imzalamazsa sonra yüz yüze imzalatırsın); firma tarafına kayıtlı imza (teklifi
            hazırlayanın, yoksa seninki) basılır. Yüz yüze satışta müşteri ve satışçı ekranda imzalar.
            Teklifin kalemleri ve toplamı sözleşmeye otomatik eklenir, PDF müşteriye gider. Boş bırakırsan
            sözleşme adımı çıkmaz.
          </Note>
          <div className={styles.placeholders}>
            {contractPlaceholders.map((placeholder) => (
              <button
                key={placeholder}
                type="button"
                className={styles.placeholder}
                onClick={() => insertPlaceholderAtCursor(placeholder)}
              >
                {placeholder}
              </button>
            ))}
          </div>
          <Note>
            Alana dokununca imlecin olduğu yere eklenir; imzada müşterinin adı, tarih, toplam tutar ile dolar.
          </Note>
          <TextField
            multiline
            minRows={14}
            inputRef={field}
            value={text}
            placeholder="Ör. İşbu sözleşme {FİRMA} ile {MÜŞTERİ} arasında {TARİH} tarihinde, {TOPLAM} bedelle yapılmıştır…"
            onFocus={() => {
              hasCursor.current = true;
            }}
            onChange={({ target }) => setText(target.value)}
            slotProps={{ htmlInput: { autoCapitalize: 'sentences', 'aria-label': 'Sözleşme metni' } }}
          />
        </PageColumn>
      </PageWidthBox>
      <BottomActionBar primaryLabel="Kaydet" onPrimary={saveContractText} />
    </UnsavedChangesGuard>
  );
}
