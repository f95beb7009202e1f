import type { StatusTone } from '#/kit/statusTone';
import { toUpperTr } from '#/kit/text/turkish';
import { InitialsBadge } from '#/kit/views/InitialsBadge';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
import { StatusNote } from '#/kit/views/StatusNote';
import type { UserRecord } from '#/model/user';

interface MemberMark {
  text: string;
  tone: StatusTone;
}
export const closedMark: MemberMark = { text: 'Kapalı', tone: 'sonuk' };

/** Whoever asked days ago has remembered his password, or it was a stranger who asked. */
const requestStands = 3 * 24 * 3600_000;

export const passwordMark = ({ sifreTalebi }: UserRecord, now: Date): MemberMark | undefined =>
  sifreTalebi && now.getTime() - sifreTalebi.getTime() < requestStands
    ? { text: 'Şifre istiyor', tone: 'uyari' }
    : undefined;

/** On the staff page; without a duty a member of a team finds nothing to do. */
export function memberMark(member: UserRecord, business: UserRecord, now: Date): MemberMark | undefined {
  if (member.durdu) return closedMark;
  const lacksDuty = business.isletme && member.departmanlar.length === 0;
  return passwordMark(member, now) ?? (lacksDuty ? { text: 'Departman yok', tone: 'uyari' } : undefined);
}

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
  return (
    <ListRow
      leading={<InitialsBadge text={firstLetter(name)} muted={dimmed} />}
      title={name}
      detail={subtitle}
      trailing={mark ? <StatusNote tone={mark.tone}>{mark.text}</StatusNote> : onTap && rowArrow}
      onTap={onTap}
    />
  );
}

export const firstLetter = (name: string) => toUpperTr([...name.trim()][0] ?? '?');
