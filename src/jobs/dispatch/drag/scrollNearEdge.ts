import type { Point } from '#/jobs/dispatch/drag/dropPlaces';

const edge = 56;

/** How far to go in one frame: the closer to the edge, the faster. */
function step(position: number, start: number, end: number): number {
  if (position < start + edge) return Math.max((position - start - edge) / 4, -edge / 4);
  return position > end - edge ? Math.min((position - end + edge) / 4, edge / 4) : 0;
}

const scrolls = (element: Element) =>
  /auto|scroll/.test(getComputedStyle(element).overflow) &&
  (element.scrollHeight > element.clientHeight || element.scrollWidth > element.clientWidth);

/** Whatever scrolls below the pointer moves on while it is held near an edge: the page, and the chart's hours. */
export function scrollNearEdge({ x, y }: Point): void {
  for (const area of document.elementsFromPoint(x, y).filter(scrolls)) {
    const { left, right, top, bottom } = area.getBoundingClientRect();
    area.scrollBy(
      step(x, Math.max(left, 0), Math.min(right, innerWidth)),
      step(y, Math.max(top, 0), Math.min(bottom, innerHeight)),
    );
  }
}
