import { expect, test, vi } from 'vitest';
import { editJobLine } from '#/jobs/jobForm/editJobLine';
import { lineItem, linesTotal } from '#/model/lineItem';
import { now } from '#/model/samples.test.support';

const typed = vi.hoisted(() => ({ more: 0 as number | undefined }));
vi.mock('#/cash/askAmount', () => ({
  askAmount: async ({ proposed = 0 }) => (typed.more === undefined ? undefined : proposed + typed.more),
}));

test.each([
  ['looked at', 0, 43_000],
  ['made greater', 500, 42_500],
  ['left', undefined, 43_000],
])('a discount that is %s stays one', async (_, more, total) => {
  const read = (ad: string, birimFiyat: number) => lineItem.read({ ad, birimFiyat }, now, {});
  const [goods, discount] = [read('Klima', 45_000), read('İndirim', -2000)];
  typed.more = more;
  const edited = await editJobLine(discount, undefined);
  expect(linesTotal([goods, edited ?? discount])).toBe(total);
});
