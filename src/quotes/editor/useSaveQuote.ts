import { useEffect, useState } from 'react';
import { useAppState } from '#/account/appState';
import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import { useBusy } from '#/kit/controls/useBusy';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { quoteProblem } from '#/quotes/editor/quoteProblem';
import { quoteWrites } from '#/quotes/editor/quoteWrites';
import { settleWithOthers } from '#/quotes/editor/settleWithOthers';
import type { QuoteEditor } from '#/quotes/editor/useQuoteEditor';
import { newQuoteNumber } from '#/quotes/newQuoteNumber';
import { quotePage } from '#/quotes/pages';

/** What the editor's button does; it also tells what is still missing. */
export function useSaveQuote(editor: QuoteEditor) {
  const { repository, activeStockCards } = useAppState();
  const page = usePage();
  const [wasTried, setTried] = useState(false);
  const [isSaving, runOnce] = useBusy();
  const { form, edit, customer, devices, opened, meeting, figures, earlierQuotes } = editor;

  // Saving leads there, perhaps without a connection.
  useEffect(() => void quotePage.load().catch(() => {}), []);

  const problem = quoteProblem(form, customer, figures);

  async function saveQuoteFromEditor() {
    setTried(true);
    if (problem) return;
    const seen = earlierQuotes.current.map((one) => one.no);
    const no = opened?.no ?? (await newQuoteNumber(repository, seen));
    if (!page.isOpen()) return;
    const id = opened && !edit.isRevision ? opened.id : newId();
    const [latestMeeting, formerMeeting] = await Promise.all(
      [meeting?.id, meeting && opened?.gorusmeId].map((one) =>
        one ? appointmentAsOfNow(repository, one) : null,
      ),
    );
    const saving = await settleWithOthers(repository, {
      form,
      edit,
      customer,
      devices,
      opened,
      // It may have been cancelled while the quote was written.
      meeting: latestMeeting ?? meeting,
      formerMeeting,
      id,
      no,
      now: new Date(),
    });
    if (!saving || !page.isOpen()) return;
    const known = { cards: activeStockCards.value ?? [], newId };
    for (const { label, writes, refusal } of quoteWrites(saving, repository, known))
      trackPendingWrite(writes, label, refusal);
    // Another page may have been opened over the editor meanwhile: that one stays.
    page.close();
    if (saving.id !== opened?.id) void pushScreen(quotePage, { quoteId: saving.id });
  }

  return { save: () => runOnce(saveQuoteFromEditor), isSaving, problem: wasTried ? problem : null };
}
