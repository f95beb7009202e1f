import type { StatusTone } from '#/kit/statusTone';
import { toUpperTr } from '#/kit/text/turkish';
import { InitialsBadge } from '#/kit/views/InitialsBadge';
import { StatusNote } from '#/kit/views/StatusNote';
import type { UserRecord } from '#/model/user';
import IconChevronRight from '~icons/ic/round-chevron-right';
import styles from './TeamMemberRow.module.css';

interface MemberMark {
  text: string;
  tone: StatusTone;
}
export const closedMark: MemberMark = { text: 'Kapalı', tone: 'sonuk' };
export const passwordMark = ({ sifreTalebi }: UserRecord): MemberMark | undefined =>
  sifreTalebi ? { text: 'Şifre istiyor', tone: 'uyari' } : undefined;

interface TeamMemberRowProps {
  name: string;
  subtitle: string;
  /** In place of the arrow. */
  mark?: MemberMark | undefined;
  /** Without it there is nothing to do for this person. */
  onTap?: (() => void) | undefined;
  dimmed?: boolean;
}

export function TeamMemberRow({ name, subtitle, mark, onTap, dimmed }: TeamMemberRowProps) {
  const content = (
    <>
      <InitialsBadge text={firstLetter(name)} muted={dimmed} />
      <span className={styles.texts}>
        <span className={styles.name}>{name}</span>
        {subtitle && <span className={styles.subtitle}>{subtitle}</span>}
      </span>
      {mark && <StatusNote tone={mark.tone}>{mark.text}</StatusNote>}
      {!mark && onTap && <IconChevronRight className={styles.chevron} aria-hidden />}
    </>
  );
  if (!onTap) return <div className={styles.row}>{content}</div>;
  return (
    <button type="button" className={styles.button} onClick={onTap}>
      {content}
    </button>
  );
}

const firstLetter = (name: string) => toUpperTr([...name.trim()][0] ?? '?');
