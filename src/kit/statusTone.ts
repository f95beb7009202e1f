import type { CSSProperties } from 'react';

/** What a mark says: a warning, in order, information, muted, an error. */
export type StatusTone = 'uyari' | 'tamam' | 'bilgi' | 'sonuk' | 'hata';

const tones: Record<StatusTone, { color: string; background: string }> = {
  uyari: { color: 'var(--warning)', background: 'var(--warningTint)' },
  tamam: { color: 'var(--done)', background: 'var(--doneTint)' },
  bilgi: { color: 'var(--onAccentTint)', background: 'var(--accentTint)' },
  sonuk: { color: 'var(--inkMuted)', background: 'var(--layer4)' },
  hata: { color: 'var(--onDangerTint)', background: 'var(--dangerTint)' },
};

/** Text and background of a tone, ready for `style`; they follow light and dark by themselves. */
export function toneColors(tone: StatusTone) {
  return tones[tone];
}

/** For dates that are past due and the like: the warning colour when there is something to warn of. */
export function warningStyleIf(value: unknown): CSSProperties | undefined {
  return value === undefined || value === null ? undefined : { color: tones.uyari.color };
}
