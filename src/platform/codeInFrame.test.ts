import { expect, test } from 'vitest';
import { codeInFrame, type SeenCode } from '#/platform/codeInFrame';

const frame = { offsetWidth: 260, offsetHeight: 160 };
const code = (rawValue: string, x: number, y: number, width = 200, height = 80): SeenCode => ({
  rawValue,
  cornerPoints: [
    { x: x - width / 2, y: y - height / 2 },
    { x: x + width / 2, y: y - height / 2 },
    { x: x + width / 2, y: y + height / 2 },
    { x: x - width / 2, y: y + height / 2 },
  ],
});

test('the code in the frame is read, whatever else the camera sees', () => {
  // On a phone: a wide picture loses its sides there, an upright one nearly nothing.
  const wide = { videoWidth: 1280, videoHeight: 960, clientWidth: 390, clientHeight: 780 };
  const upright = { videoWidth: 720, videoHeight: 1280, clientWidth: 390, clientHeight: 780 };
  const article = code('8690526432106', 640, 300);
  const rows: [read: string | undefined, codes: SeenCode[], picture: typeof wide][] = [
    ['2110204837AB', [article, code('2110204837AB', 640, 480)], wide],
    [undefined, [article], wide],
    ['near', [code('far', 700, 540), code('near', 650, 470), code('farther', 560, 430)], wide],
    ['wider than the frame', [code('wider than the frame', 640, 480, 600)], wide],
    ['half out of it', [code('half out of it', 640, 570)], wide],
    [undefined, [code('just beside it', 805, 480)], wide],
    ['at the side', [code('at the side', 560, 640)], upright],
    [
      'first',
      [
        { rawValue: ' first ', cornerPoints: [] },
        { rawValue: 'second', cornerPoints: [] },
      ],
      wide,
    ],
    ['second', [code(' ', 640, 480), code('second', 640, 500)], wide],
    [undefined, [], wide],
  ];
  for (const [read, codes, picture] of rows) expect(codeInFrame(codes, picture, frame)).toBe(read);
});
