import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useTrades } from '#/account/useTrades';
import { MoneyField } from '#/kit/controls/MoneyField';
import { PageForm } from '#/kit/frames/PageForm';
import { PageSubject } from '#/kit/frames/PageSubject';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { formatLira } from '#/kit/text/money';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { Note } from '#/kit/views/Note';
import { NoteInView } from '#/kit/views/NoteInView';
import { customerDisplayName } from '#/model/customer';
import { labourRowLabel } from '#/model/labourLine';
import { quoteNumberLabel } from '#/model/quote';
import {
  approvalHint,
  asksApprover,
  offersOffPremisesSwitch,
  quoteContentSummary,
  saveQuoteLabel,
} from '#/model/quoteApproval';
import { tradeExampleTexts } from '#/model/serviceCategories/lookups';
import { DaysChoices } from '#/quotes/editor/DaysChoices';
import { DeviceChoice } from '#/quotes/editor/DeviceChoice';
import { LabourSection } from '#/quotes/editor/LabourSection';
import { MaterialsSection } from '#/quotes/editor/MaterialsSection';
import { OffPremisesSwitch } from '#/quotes/editor/OffPremisesSwitch';
import { QuoteTotals } from '#/quotes/editor/QuoteTotals';
import { asksForName } from '#/quotes/editor/quoteProblem';
import { useQuoteEditor } from '#/quotes/editor/useQuoteEditor';
import { useSaveQuote } from '#/quotes/editor/useSaveQuote';
import type { QuoteEditorProps } from '#/quotes/pages';
import styles from './QuoteEditorPage.module.css';

export function QuoteEditorPage(props: QuoteEditorProps) {
  const editor = useQuoteEditor(props);
  const { customer, meeting, form, change, edit, figures, devices, device } = editor;
  const { save, isSaving, problem } = useSaveQuote(editor);
  const [showsProfit, setShowsProfit] = useState(false);
  const trades = useTrades();
  const { business } = edit;
  const hint = approvalHint(edit);

  const discountField = (
    <MoneyField
      label={asksApprover(edit) ? 'İndirim önerisi' : 'İndirim'}
      value={form.indirim}
      onChange={(indirim) => change({ indirim })}
    />
  );
  return (
    <UnsavedChangesGuard isDirty={editor.isDirty}>
      <TopBar title={titleOf(props)} />
      <PageWidthBox>
        <PageForm gap={16} isHeld={isSaving}>
          {asksForName(customer) ? (
            <TextField
              label="Müşterinin adı ve soyadı"
              helperText={'Teklifte "Sayın Ad SOYAD" diye hitap edilir; müşteri kaydına da yazılır.'}
              value={form.musteriAd}
              onChange={({ target }) => change({ musteriAd: target.value })}
              slotProps={{
                htmlInput: { autoCapitalize: 'words', autoComplete: 'off', enterKeyHint: 'next' },
              }}
            />
          ) : (
            <PageSubject>{customerDisplayName(customer)}</PageSubject>
          )}
          {devices.length > 0 && <DeviceChoice editor={editor} />}
          <TextField
            label="Yapılacak iş"
            placeholder={`Ör. ${tradeExampleTexts(trades, device).jobDescription}`}
            multiline
            maxRows={6}
            value={form.aciklama}
            onChange={({ target }) => change({ aciklama: target.value })}
            slotProps={sentences}
          />
          {meeting?.kesifNotu && <NoteInView title="Keşif notun" note={meeting.kesifNotu} />}
          <MaterialsSection editor={editor} showsCosts={showsProfit} />
          {business.isletme ? (
            <>
              <LabourSection editor={editor} />
              {discountField}
            </>
          ) : (
            <div className={styles.amounts}>
              <MoneyField
                label={labourRowLabel(business)}
                value={form.iscilik}
                onChange={(iscilik) => change({ iscilik })}
              />
              {discountField}
            </div>
          )}
          <DaysChoices editor={editor} />
          {offersOffPremisesSwitch(customer, edit.draft) && <OffPremisesSwitch editor={editor} />}
          <TextField
            label="Not (isteğe bağlı)"
            placeholder="Ör. Fiyatlara KDV dahildir. İş 1 gün sürer."
            multiline
            minRows={4}
            maxRows={10}
            value={form.not}
            onChange={({ target }) => change({ not: target.value })}
            slotProps={sentences}
          />
          <QuoteTotals editor={editor} showsProfit={showsProfit} onToggleProfit={setShowsProfit} />
          {hint && <Note>{hint}</Note>}
        </PageForm>
      </PageWidthBox>
      <BottomActionBar
        maxWidth={880}
        primaryLabel={saveQuoteLabel(edit)}
        onPrimary={save}
        totalText={formatLira(figures.net)}
        totalDetail={
          quoteContentSummary(figures.discount, figures.labour >= 1, form.malzemeler.length) ?? undefined
        }
        warningText={problem?.badge}
        statusText={problem?.text}
      />
    </UnsavedChangesGuard>
  );
}

const sentences = { htmlInput: { autoCapitalize: 'sentences' } };

function titleOf({ quote, isRevision }: QuoteEditorProps): string {
  if (!quote) return 'Yeni teklif';
  if (!isRevision) return 'Teklifi düzenle';
  return `Revize · ${quoteNumberLabel({ no: quote.no, revizyon: quote.revizyon + 1 })}`;
}
