import { clamp } from '#/kit/text/clamp';

/** How a picture lies in its frame: shifted from the middle, in pixels, and enlarged. */
interface ZoomedView {
  x: number;
  y: number;
  scale: number;
}
interface Point {
  x: number;
  y: number;
}

export const wholeView: ZoomedView = { x: 0, y: 0, scale: 1 };
const doubleTapScale = 2.5;
/** By two fingers: certificates have small print. */
const largestScale = 5;

/**
 * Fingers moved from one middle to another, both measured from the frame's middle, and spread by `factor`: what was
 * under them stays under them, as far as the picture reaches.
 */
export function moveView(
  view: ZoomedView,
  { from, to, factor = 1 }: { from: Point; to: Point; factor?: number },
  frame: { width: number; height: number },
): ZoomedView {
  const scale = clamp(view.scale * factor, 1, largestScale);
  const growth = scale / view.scale;
  const within = (shift: number, side: number) => {
    const most = ((scale - 1) * side) / 2;
    return clamp(shift, -most, most);
  };
  return {
    scale,
    x: within(to.x - (from.x - view.x) * growth, frame.width),
    y: within(to.y - (from.y - view.y) * growth, frame.height),
  };
}

/** Two taps enlarge where they fell, and two more show the whole again. */
export const toggleZoom = (view: ZoomedView, at: Point, frame: { width: number; height: number }) =>
  view.scale > 1 ? wholeView : moveView(view, { from: at, to: at, factor: doubleTapScale }, frame);
