import { expect, test } from 'vitest';
import { fittedSize } from '#/platform/images';

test.each([
  [4000, 3000, 1600, 1600, 1200],
  [3000, 4000, 1600, 1200, 1600],
  [800, 600, 1600, 800, 600],
  [5000, 1, 1000, 1000, 1],
])('%i × %i within %i', (width, height, maxSide, fittedWidth, fittedHeight) => {
  expect(fittedSize(width, height, maxSide)).toEqual({ width: fittedWidth, height: fittedHeight });
});
