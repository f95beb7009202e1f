import type { Icon } from '#/kit/views/icon';

/** One line of a home's menu, as the side panel and the bottom bar draw it. */
export interface NavigationEntry {
  key: string;
  label: string;
  icon: Icon;
  selectedIcon: Icon;
  /** Shown as a count on the icon when there is something to see to. */
  badgeCount?: number;
  section?: string;
  inBottomBar?: boolean;
  shortLabel?: string;
  /** Kept in view at the foot of the side panel. */
  atFoot?: boolean;
}

export interface NavigationProps {
  entries: NavigationEntry[];
  selected: string;
  onSelect: (key: string) => void;
}
