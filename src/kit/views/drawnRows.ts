import { defaultRangeExtractor, type Range } from '@tanstack/react-virtual';

/**
 * Which rows of a long list are there: those in view, and the one with the focus. Would that one go while somebody
 * scrolls, the focus would go from row to row, and take a screen reader back from where it reads.
 */
export function drawnRows(list: HTMLElement | null, range: Range): number[] {
  const inView = defaultRangeExtractor(range);
  const focused = list?.querySelector<HTMLElement>('[data-index]:focus-within');
  if (!focused) return inView;
  const index = Number(focused.dataset.index);
  if (index >= range.count || inView.includes(index)) return inView;
  return [...inView, index].sort((a, b) => a - b);
}
