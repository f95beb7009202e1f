import { clamp } from '#/kit/text/clamp';

interface Bell {
  left: number;
  right: number;
  bottom: number;
}

/** Where a window opens below a button: in line with that edge of it which is nearer to the screen's. */
export function placeBelow(bell: Bell, screenWidth: number, screenHeight: number) {
  const top = bell.bottom + 10;
  const width = Math.min(440, screenWidth - 32);
  const isLeft = (bell.left + bell.right) / 2 < screenWidth / 2;
  return {
    top,
    width,
    left: clamp(isLeft ? bell.left : bell.right - width, 16, Math.max(16, screenWidth - width - 16)),
    maxHeight: clamp(screenHeight - top - 24, 240, 720),
  };
}
