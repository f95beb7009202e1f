import { expect, test } from 'vitest';
import { decodeStoredImage } from '#/kit/pdf/decodeStoredImage';
import { logoBox } from '#/kit/pdf/pdfBusinessLogo';
import { pdfCompanyDocumentsLine } from '#/kit/pdf/pdfTexts';
import { addDays } from '#/kit/text/calendar';
import { user } from '#/model/user';

test('a wide logo is printed lower, and never wider than 150 points', () => {
  expect(logoBox(3, 56)).toEqual({ width: 126, height: 42 });
  expect(logoBox(3, 80)).toEqual({ width: 150, height: 60 });
  expect(logoBox(1.3, 56)).toEqual({ width: 56, height: 56 });
  expect(logoBox(0.5, 56)).toEqual({ width: 56, height: 56 });
});

test('a photo taken upright counts as upright, however the phone stored it', () => {
  const frame = [0xff, 0xc0, 0, 17, 8, 0, 100, 0, 200]; // 200 wide, 100 high
  const turned = [
    ...[0xff, 0xe1, 0, 28, 0x45, 0x78, 0x69, 0x66, 0, 0], // Exif
    ...[0x4d, 0x4d, 0, 42, 0, 0, 0, 8, 0, 1, 1, 0x12, 0, 3, 0, 0, 0, 1, 0, 6], // orientation 6
  ];
  const ratio = (...parts: number[]) =>
    decodeStoredImage(btoa(String.fromCharCode(0xff, 0xd8, ...parts)))?.ratio;
  expect(ratio(...frame)).toBe(2);
  expect(ratio(...turned, ...frame)).toBe(0.5);
  expect(ratio(0xff, 0xda)).toBeUndefined();
});

test('documents name the certificates that are valid today', () => {
  const now = new Date();
  const until = (days: number) => ({ toDate: () => addDays(now, days) });
  const belgeOzeti = [
    { ad: 'HYB', no: '12', pdf: true, bitis: until(0) },
    { ad: 'Eski', no: '13', pdf: true, bitis: until(-1) },
    { ad: 'Ustalık', no: ' ', pdf: true },
    { ad: 'Gizli', no: '14', pdf: false },
  ];
  const [line] = pdfCompanyDocumentsLine(user.read('u', { belgeOzeti }, now));
  expect(line?.text).toBe('HYB 12 · Ustalık');
});
