import { expect, test } from 'vitest';
import { decodeSignatureImage } from '#/kit/signature/decodeSignatureImage';
import { isSigned, type Strokes } from '#/kit/signature/strokes';
import { signatureFrame } from '#/kit/signature/strokesToPng';

/** A signature that touches the corners of a box. */
const within = (width: number, height: number): Strokes => [
  [{ x: 10, y: 20 }],
  [
    { x: 10 + width, y: 20 },
    { x: 10, y: 20 + height },
  ],
];

test.each([
  ['a small one grows by half at most', within(20, 20), { scale: 1.5, width: 54, height: 54 }],
  ['a long one is cut to 600 wide', within(1000, 100), { scale: 600 / 1016, width: 600, height: 69 }],
  ['a high one is cut to 240 high', within(84, 464), { scale: 0.5, width: 50, height: 240 }],
])('the image of a signature: %s', (_, strokes, frame) => {
  expect(signatureFrame(strokes)).toMatchObject({ left: 2, top: 12, ...frame });
});

test('seven points are a slip, eight a signature, in however many strokes', () => {
  const dots = (count: number): Strokes => Array.from({ length: count }, () => [{ x: 1, y: 1 }]);
  expect([isSigned([]), isSigned(dots(7)), isSigned(dots(8))]).toEqual([false, false, true]);
  expect(signatureFrame([])).toBeNull();
});

test('a damaged signature counts as none', () => {
  expect(decodeSignatureImage('iVBORw==')).toEqual(new Uint8Array([0x89, 0x50, 0x4e, 0x47]));
  expect(['', null, 'not Base64!'].map(decodeSignatureImage)).toEqual([null, null, null]);
});
