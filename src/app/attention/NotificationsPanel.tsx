/*
 * Shows the attention cards in groups, new lines first, and reports the lines as seen while it is
 * open. The dialog chooses the frame, a window below the bell or a sheet, around the same content.
 * Cards are computed here from the live session, whereas the seen keys come from the opener as
 * they stood at the tap, so lines keep their "new" mark after being reported. Choosing a line
 * closes the panel with that line's action, and the opener runs it.
 */
import Button from '@mui/material/Button';
import { useEffect, useState } from 'react';
import { useAppState } from '#/account/appState';
import { buildAttentionItems } from '#/app/attention/buildAttentionItems';
import type { HomeCard, HomeCardLine } from '#/app/attention/homeCard';
import { placeBelow } from '#/app/attention/placeBelow';
import { useSessionWork } from '#/app/useSessionWork';
import { useLive } from '#/data/useLive';
import { IconAction } from '#/kit/controls/IconAction';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { toneColors } from '#/kit/statusTone';
import { LoadingView } from '#/kit/views/LoadingView';
import { StatusNote } from '#/kit/views/StatusNote';
import IconCheck from '~icons/ic/outline-check-circle';
import IconChevronRight from '~icons/ic/round-chevron-right';
import IconClose from '~icons/ic/round-close';
import styles from './NotificationsPanel.module.css';

/**
 * The result may be anything, a promise included, since it is up to the opener to wait for it.
 */
type Action = () => unknown;
interface Notifications {
  /** What the person had seen before he opened it. */
  seen: ReadonlySet<string> | undefined;
  markSeen(keys: readonly string[]): void;
}

/** Gives what was chosen. Below the bell on a desk's screen, from the bottom edge on a phone. */
export const showNotificationsPanel = (panel: Notifications & { below: DOMRect | undefined }) =>
  openDialog<typeof panel, Action>(NotificationsDialog, panel);

type Closing = { close: (action?: Action) => void };

/**
 * The rest of the props, close among them, go on to the panel; below matters just for the frame.
 */
function NotificationsDialog({ below, ...panel }: Notifications & Closing & { below: DOMRect | undefined }) {
  if (!below) {
    return (
      <SheetFrame label="Bildirimler">
        <NotificationsPanel {...panel} />
      </SheetFrame>
    );
  }
  return (
    <div
      role="dialog"
      aria-modal
      aria-label="Bildirimler"
      className={styles.window}
      style={placeBelow(below, window.innerWidth, window.innerHeight)}
      tabIndex={-1}
    >
      <NotificationsPanel {...panel} />
    </div>
  );
}

/**
 * An undefined list gives no keys, so callers needn't tell loading from empty.
 */
const keysOf = (cards: readonly HomeCard[] = []) => cards.flatMap(({ lines }) => lines.map(({ key }) => key));

function NotificationsPanel({ seen, markSeen, close }: Notifications & Closing) {
  const cards = useSessionWork(buildAttentionItems);
  // Tells whether all lists have answered. Zero lines mean "all is well" only then; before that
  // the loading view is shown, as the remaining lists may still bring something.
  const isWhole = useLive(useAppState().listsHaveAnswered);
  const keys = keysOf(cards);
  const total = keys.length;
  // The new lines by key, used for the heading's count, the order and the dots. With keys a, b, c
  // and a seen, b and c are new and the heading reads "3 kayıt dikkat istiyor · 2 yeni".
  const newKeys = new Set(keys.filter((key) => !seen?.has(key)));
  const isNew = newKeys.size > 0 ? ` · ${newKeys.size} yeni` : '';

  // Runs again when the cards change, so a line that arrives while the panel is open is reported
  // too. With a and b seen and the cards naming b and c, an incomplete reading reports a, b, c. A
  // complete one reports b, c: a is settled and dropped from the list.
  useEffect(() => {
    // While lists are still being read, what they will name was perhaps seen before: nothing is forgotten.
    markSeen(isWhole ? keysOf(cards) : [...new Set([...(seen ?? []), ...keysOf(cards)])]);
  }, [isWhole, cards, seen, markSeen]);

  return (
    <div className={styles.panel}>
      <div className={styles.header}>
        <div>
          <h2 className={styles.title}>Bildirimler</h2>
          <p className={styles.count}>
            {total > 0 && `${total} kayıt dikkat istiyor${isNew}`}
            {total === 0 && isWhole && 'Şu an dikkat isteyen bir şey yok.'}
          </p>
        </div>
        <IconAction icon={IconClose} label="Kapat" onClick={() => close()} />
      </div>
      {cards?.map((card) => (
        <NotificationGroup key={card.title} card={card} newKeys={newKeys} close={close} />
      ))}
      {total === 0 && !isWhole && <LoadingView />}
      {total === 0 && isWhole && (
        <div className={styles.nothing}>
          <IconCheck aria-hidden />
          <strong>Her şey yolunda</strong>
          <p>Onay, gecikme, eksik, malzeme, alacak ya da stokla ilgili bir şey olunca burada görünür.</p>
        </div>
      )}
    </div>
  );
}

/** All count as seen once the panel is open: what is new mustn't stand behind the first few. */
const newFirst = (lines: readonly HomeCardLine[], newKeys: ReadonlySet<string>) =>
  [...lines].sort((a, b) => Number(newKeys.has(b.key)) - Number(newKeys.has(a.key)));

interface NotificationGroupProps extends Closing {
  card: HomeCard;
  newKeys: ReadonlySet<string>;
}

/**
 * Shows one card as a heading with its total, its lines, and a button below them. Whether it is
 * unfolded is kept per group, so opening one leaves the others short.
 */
function NotificationGroup({ card, newKeys, close }: NotificationGroupProps) {
  const [showsAll, setShowsAll] = useState(false);
  const { icon: Picture, onTap } = card;
  // The sort is stable: lines a, b, c with c new become c, a, b, the old ones keeping their order.
  // It works on a copy, so the card stays as it was.
  const lines = newFirst(card.lines, newKeys);
  // Seven lines show four and a button for the other three. Once unfolded nothing is hidden, and
  // the same button opens the card's own target, if it has one and more than one line; otherwise
  // it goes away.
  const shown = showsAll ? lines : lines.slice(0, 4);
  const hidden = lines.length - shown.length;
  return (
    <section className={styles.group}>
      <div className={styles.heading}>
        <span className={styles.badge} style={toneColors(card.severity)}>
          <Picture aria-hidden />
        </span>
        <div className={styles.texts}>
          <h3 className={styles.kind}>{card.title}</h3>
          <span className={styles.area}>{card.area}</span>
        </div>
        <StatusNote tone={card.severity}>{lines.length}</StatusNote>
      </div>
      {shown.map((line) => (
        <NotificationRow key={line.key} line={line} isNew={newKeys.has(line.key)} onChoose={close} />
      ))}
      <div className={styles.more}>
        {(hidden > 0 || (onTap && lines.length > 1)) && (
          // One button for both, so that the keyboard's focus stays where it was.
          <Button onClick={() => (hidden > 0 ? setShowsAll(true) : close(onTap))}>
            {hidden > 0 ? `${hidden} tane daha göster` : 'Hepsini aç'}
          </Button>
        )}
      </div>
    </section>
  );
}

interface NotificationRowProps {
  line: HomeCardLine;
  isNew: boolean;
  onChoose: (action: Action) => void;
}

/**
 * Choosing a row doesn't run its onTap here but passes it to close, so the panel is gone before
 * the action opens something else.
 */
function NotificationRow({ line, isNew, onChoose }: NotificationRowProps) {
  const { title, subtitle, onTap } = line;
  const content = (
    <>
      <span className={styles.texts}>
        <span className={isNew ? styles.newLine : styles.line}>{title}</span>
        {subtitle && <span className={styles.detail}>{subtitle}</span>}
      </span>
      {isNew && <span className={styles.dot} role="img" aria-label="Yeni" />}
      {onTap && <IconChevronRight className={styles.arrow} aria-hidden />}
    </>
  );
  // A line without an action is a plain block, so the keyboard doesn't stop at a button that does
  // nothing.
  if (!onTap) return <div className={styles.row}>{content}</div>;
  return (
    <button type="button" className={styles.row} onClick={() => onChoose(onTap)}>
      {content}
    </button>
  );
}
