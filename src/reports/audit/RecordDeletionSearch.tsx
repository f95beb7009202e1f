/*
 * Searches one account for records of a chosen kind and deletes a found one for good on the
 * server. A submit sends the typed text and replaces the list with the answer; a tap on a row's
 * delete button first asks for a reason, then sends the deletion and takes that row out of the
 * list without searching again. Both calls go through the same runOnce, whose busy flag disables
 * the kinds, the search button and the delete buttons. A failed search is told on the page, a
 * failed deletion in a snack message.
 */
import Button from '@mui/material/Button';
import IconButton from '@mui/material/IconButton';
import LinearProgress from '@mui/material/LinearProgress';
import Tooltip from '@mui/material/Tooltip';
import { useState } from 'react';
import { callFunction } from '#/data/cloudFunctions';
import { describeServerError } from '#/data/errorTexts';
import { SearchField } from '#/kit/controls/SearchField';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { useBusy } from '#/kit/controls/useBusy';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { usePage } from '#/kit/pages/usePage';
import { ListRow } from '#/kit/views/ListRow';
import { Problem } from '#/kit/views/Problem';
import { StatusNote } from '#/kit/views/StatusNote';
import { askDeletionReason } from '#/reports/audit/askDeletionReason';
import {
  type DeletionSearchResult,
  deletedMessage,
  deletionSearchKinds,
  deletionSearchResults,
  foundRecordDetail,
} from '#/reports/audit/recordDeletion';
import IconDelete from '~icons/ic/outline-delete-forever';
import styles from './RecordDeletionSearch.module.css';

/**
 * Shared by the search and the deletion: either may take 120 seconds, two minutes.
 */
const limit = { seconds: 120 };

/** Finds the record and deletes it for good, after asking why. */
export function RecordDeletionSearch({ uid }: { uid: string }) {
  // Kept as a function because deleteFoundRecord needs the answer of the moment after the dialog,
  // not that of the last render.
  const { isOpen } = usePage();
  // The list is typed as having at least one element, so there is a kind from the first render on.
  const [kind, setKind] = useState(deletionSearchKinds[0]);
  const [typed, setTyped] = useState('');
  /** Undefined until something was searched for. */
  const [found, setFound] = useState<DeletionSearchResult[]>();
  // Tells two empty lists apart: one emptied by a deletion and one from a search that matched
  // nothing. Heading and text below differ by it.
  const [wasDeleted, setWasDeleted] = useState(false);
  const [problem, setProblem] = useState('');
  const [busy, runOnce] = useBusy();

  // Results of the former kind would mislead under the new label, so they go together with their
  // messages. The typed text stays, and nothing is searched until the next submit. An unknown key
  // keeps the present kind.
  function choose(key: string) {
    setKind(deletionSearchKinds.find((one) => one.key === key) ?? kind);
    setFound(undefined);
    setWasDeleted(false);
    setProblem('');
  }

  async function searchRecordsForDeletion() {
    const aranan = typed.trim();
    // Blank input ends here, before anything is cleared, so earlier results stay on the page.
    if (!aranan) return;
    // Taking the focus from the field closes the on-screen keyboard of a phone, which would cover
    // the results.
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    // The old message goes at once, but the old list stays until an answer has been read. After a
    // failure it therefore still stands under the new message.
    setProblem('');
    try {
      const answer = await callFunction('yoneticiBelgeAra', { uid, tur: kind.key, aranan }, limit);
      setFound(deletionSearchResults(answer));
      // From here on an empty list means that nothing matched, even if a row was deleted before
      // this search.
      setWasDeleted(false);
    } catch (error) {
      setProblem(describeServerError(error));
    }
  }

  // Errors end in this method, so a refused deletion leaves the row where it was and it can be
  // tried again.
  async function deleteRecordOnServer(record: DeletionSearchResult, sebep: string) {
    const { kol, id } = record;
    try {
      const answer = await callFunction('yoneticiBelgeSil', { uid, kol, id, sebep }, limit);
      // Compares by object identity, which works because the record handed in is the very one from
      // the list. Starting from the newest list, not the one of the render, keeps changes made in
      // between; an undefined list becomes an empty one.
      setFound((before = []) => before.filter((one) => one !== record));
      setWasDeleted(true);
      showSnackMessage(deletedMessage(kol, answer));
    } catch (error) {
      showSnackMessage(describeServerError(error));
    }
  }

  async function deleteFoundRecord(record: DeletionSearchResult) {
    const reason = await askDeletionReason(record);
    // No reason means that the person stepped back. The page may have been left while the dialog
    // was open, and then nothing is deleted. The dialog stays outside runOnce, so the page counts
    // as busy from the confirmation on, not while somebody is typing.
    if (reason && isOpen()) await runOnce(() => deleteRecordOnServer(record, reason));
  }

  return (
    <>
      <SingleChoice
        label="Aranan"
        options={deletionSearchKinds}
        value={kind.key}
        disabled={busy}
        onChosen={choose}
      />
      <form
        className={styles.search}
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and load the page anew.
          event.preventDefault();
          void runOnce(searchRecordsForDeletion);
        }}
      >
        <SearchField
          label={kind.label}
          placeholder={kind.hint}
          value={typed}
          onChanged={setTyped}
          isNumeric={kind.isNumeric === true}
        />
        <Button type="submit" variant="contained" disabled={busy}>
          Ara
        </Button>
      </form>
      {busy && <LinearProgress aria-label="Sürüyor" />}
      <Problem>{problem}</Problem>
      {found && (
        <section aria-live="polite">
          <SectionHeading
            title={
              found.length > 0 ? `Bulunanlar (${found.length})` : wasDeleted ? 'Arama sonucu' : 'Bulunamadı'
            }
          />
          {found.length === 0 && (
            <p className={styles.nothing}>
              {wasDeleted ? 'Silindi; bu aramada başka kayıt yok.' : 'Bu aramaya uyan kayıt yok.'}
            </p>
          )}
          <ul className={styles.found}>
            {found.map((record) => (
              <li key={`${record.kol}/${record.id}`}>
                <ListRow
                  title={record.baslik}
                  detail={foundRecordDetail(record)}
                  trailing={
                    <>
                      {record.iptal && <StatusNote tone="sonuk">İptal</StatusNote>}
                      <Tooltip title="Kalıcı sil">
                        <IconButton color="error" disabled={busy} onClick={() => deleteFoundRecord(record)}>
                          <IconDelete />
                        </IconButton>
                      </Tooltip>
                    </>
                  }
                />
              </li>
            ))}
          </ul>
        </section>
      )}
    </>
  );
}
