/*
 * Lets the counter give a reason and an optional note for each difference of his count, then sends
 * the count on. Each choice is written to the stored count right away, and the list is worked out
 * again from the count that comes in as a prop. The button at the bottom works once no reason is
 * missing. Whether the count books directly or waits for approval changes the texts here, while
 * the submitted action is the same.
 */
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { useEffect, useRef } from 'react';
import { useAppState, useBusiness, useCurrentUser, useRights } from '#/account/appState';
import { trackPendingWrite } from '#/data/pendingWrites';
import { Card } from '#/kit/frames/Card';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { usePage } from '#/kit/pages/usePage';
import { formatLira } from '#/kit/text/money';
import { Note } from '#/kit/views/Note';
import {
  countBooksDirectly,
  countDifferenceReasons,
  countDifferences,
  type KeyedCountLine,
  type StockCount,
  thresholdExceeded,
} from '#/model/stockCount';
import { countLineFields } from '#/model/stockCountWrites';
import { CountActionBar } from '#/stock/count/CountActionBar';
import { CountDifferenceRow } from '#/stock/count/CountDifferenceRow';
import { submitCountAction } from '#/stock/count/submitCountAction';
import styles from './CountDifferences.module.css';

/**
 * A reason counts only if its key is in the list of known reasons. An empty or unknown key is
 * treated as missing: the select shows nothing, and the count can't be sent on.
 */
const hasReason = ({ sebep }: KeyedCountLine) => countDifferenceReasons.some(({ key }) => key === sebep);

/** For every difference its counter says why; then it goes to approval, or the owner's own count into the stock. */
export function CountReasonsView({ count }: { count: StockCount }) {
  const { repository } = useAppState();
  const { seesCosts } = useRights();
  const person = useCurrentUser();
  const { isletme } = useBusiness();
  const page = usePage();
  const differences = countDifferences(count);
  // With 5 differences of which 3 have a known reason this is 2, and the button gets no handler.
  // At 0 it gets one.
  const missing = differences.filter(({ line }) => !hasReason(line)).length;
  const isDirect = countBooksDirectly(person, count);

  // Merges the given fields of one line into the count's document, so choosing a reason sends no
  // note and saving a note sends no reason. The select has no state of its own, so a new choice
  // shows when the changed count arrives as a prop.
  const change = (key: string, fields: Parameters<typeof countLineFields>[1]) =>
    trackPendingWrite(
      [{ path: repository.path('sayimlar', count.id), merge: countLineFields(key, fields) }],
      'Sayım',
    );

  const sendCountReasons = () =>
    submitCountAction(count.id, 'onayaGonder', page, {
      done: isDirect ? 'Farklar stoğa işlendi.' : 'Sayım onaya gitti.',
    });

  return (
    <>
      <PageWidthBox>
        <PageColumn gap={10}>
          <p className={styles.lead}>
            {differences.length} kalemde fark var{seesCosts && ` (toplam ${formatLira(count.farkTutari)})`}.{' '}
            {isDirect
              ? 'Her farkın sebebini seç; sonra farklar stoğa işlenir.'
              : 'Her farkın sebebini seç; sayım sonra onaya gider.'}
          </p>
          {differences.map((found) => (
            <Card key={found.line.key}>
              <CountDifferenceRow {...found} />
              <div className={styles.fields}>
                <TextField
                  select
                  label="Sebep"
                  value={hasReason(found.line) ? found.line.sebep : ''}
                  onChange={({ target }) => change(found.line.key, { sebep: target.value })}
                >
                  {countDifferenceReasons.map(({ key, label }) => (
                    <MenuItem key={key} value={key}>
                      {label}
                    </MenuItem>
                  ))}
                </TextField>
                <NoteField stored={found.line.not} onChanged={(not) => change(found.line.key, { not })} />
              </div>
            </Card>
          ))}
          <Note>{approvalNote(count, isDirect, isletme)}</Note>
        </PageColumn>
      </PageWidthBox>
      <CountActionBar
        text={missing === 0 ? 'Sebepler yazıldı' : `${missing} farkın sebebi seçilmedi`}
        primary={{
          label: isDirect ? 'Farkları stoğa işle' : 'Onaya gönder',
          onPressed: missing === 0 ? sendCountReasons : undefined,
        }}
      />
    </>
  );
}

/**
 * The order matters: a count that books directly needs no approver, so its threshold isn't looked
 * at. Otherwise a count over the threshold names the owner alone, and one that isn't over it names
 * accounting too if the business has a team.
 */
function approvalNote(count: StockCount, isDirect: boolean, isTeam: boolean): string {
  if (isDirect) return 'Kendi sayımın onaya gitmez; farklar sebepleriyle hemen stoğa işlenir.';
  const limit = formatLira(count.esik);
  return thresholdExceeded(count)
    ? `Toplam fark ${limit} sınırını aşıyor; yalnız patron onaylar.`
    : `Toplam fark ${limit} sınırının altında; ${isTeam ? 'muhasebe ya da patron' : 'patron'} onaylar.`;
}

/** Saved when it is left, also by leaving the page. */
function NoteField({ stored, onChanged }: { stored: string; onChanged: (note: string) => void }) {
  // The last text that was stored or handed to onChanged, while the next ref holds what is in the
  // field now. Both are refs because the field is uncontrolled and typing needs no new render.
  const saved = useRef(stored);
  const typed = useRef(stored);
  // The cleanup below is created once, on the first render. It calls through this ref, which each
  // render fills again, and so reaches the newest onChanged instead of the first one.
  const save = useRef(() => {});
  save.current = () => {
    // Blanks at the ends are no change: with "kırık" saved, "kırık " writes nothing. This also
    // keeps a blur followed by the removal of the field from writing the same note twice.
    if (typed.current.trim() === saved.current) return;
    saved.current = typed.current.trim();
    onChanged(saved.current);
  };
  // Runs when the field is removed, which can happen without a blur, for example when the page
  // closes while the cursor is still in it.
  useEffect(() => () => save.current(), []);
  return (
    <TextField
      label="Not (isteğe bağlı)"
      autoComplete="off"
      defaultValue={stored}
      onChange={({ target }) => {
        typed.current = target.value;
      }}
      onBlur={() => save.current()}
      slotProps={{ htmlInput: { maxLength: 120, autoCapitalize: 'sentences' } }}
    />
  );
}
