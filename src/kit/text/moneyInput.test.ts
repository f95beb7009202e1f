import { expect, test } from 'vitest';
import { moneyInputFormatter } from '#/kit/text/moneyInput';
import type { Typed } from '#/kit/text/typing';

/** A field's text with its caret as "|", or its selection as "[…]". */
function field(picture: string): Typed {
  const start = picture.search(/[|[]/);
  const end = picture.includes(']') ? picture.indexOf(']') - 1 : start;
  return { text: picture.replace(/[|[\]]/g, ''), start, end };
}
const picture = ({ text, start }: Typed) => `${text.slice(0, start)}|${text.slice(start)}`;

/** What a browser's field does before the formatter sees it. */
function press(before: Typed, key: string): Typed {
  const { text, start, end } = before;
  const from = key === 'Backspace' && start === end ? Math.max(0, start - 1) : start;
  const to = key === 'Delete' && start === end ? end + 1 : end;
  const inserted = key === 'Backspace' || key === 'Delete' ? '' : key;
  const caret = from + inserted.length;
  return moneyInputFormatter(before, {
    text: text.slice(0, from) + inserted + text.slice(to),
    start: caret,
    end: caret,
  });
}

test('an amount is grouped while it is typed', () => {
  const rows: [string, string[], string][] = [
    ['|', ['1', '2', '5', '0'], '1.250|'],
    ['1.250|', ['.', '5'], '1.250,5|'],
    ['|', [',', '5'], ',5|'],
    ['1|.250', ['9'], '19|.250'],
    ['1.2|50', ['9'], '12.9|50'],
    ['|250', ['0'], '|250'],
    ['0|', ['7'], '7|'],
    ['[1.250]', ['9'], '9|'],
    ['1.[250]', ['9'], '19|'],
    ['1,25|', ['5'], '1.255|'],
    ['1,2|5', ['5'], '1.25|5'],
    ['|', ['₺1.250,00'], '1.250,00|'],
    ['|', ['1250.5 TL'], '1.250,5|'],
  ];
  for (const [start, keys, end] of rows) {
    expect(picture(keys.reduce(press, field(start))), `${start} ${keys}`).toBe(end);
  }
});

test('deleting the point between groups deletes the digit beside it', () => {
  expect(picture(press(field('1.|250'), 'Backspace'))).toBe('|250');
  expect(picture(press(field('1|.250'), 'Delete'))).toBe('1|50');
  expect(picture(press(field('1.250|'), 'Backspace'))).toBe('125|');
  expect(picture(press(field('1|'), 'Backspace'))).toBe('|');
});

test('what would spoil the amount changes nothing, the caret included', () => {
  const rows: [string, string][] = [
    ['1.2|50', '-'],
    ['1.2|50', 'a'],
    ['0,25|', '5'],
    ['1,|5', ','],
    ['1,|5', '2,5'],
    ['|', '1,234.56'],
    ['|', 'lira'],
    ['999.999.999.999|', '1'],
  ];
  for (const [start, key] of rows) expect(picture(press(field(start), key)), `${start} ${key}`).toBe(start);
});
