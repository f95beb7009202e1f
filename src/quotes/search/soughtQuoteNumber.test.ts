import { expect, test } from 'vitest';
import { quote } from '#/model/quote';
import { now } from '#/model/samples.test.support';
import { hasSoughtNumber, soughtQuoteNumber } from '#/quotes/search/soughtQuoteNumber';

test.each([
  ['T-7500', 'T-7500', true],
  ['t7500', 'T-7500', true],
  [' t 411 ', 'T-0411', true],
  ['T-0411-R1', 'T-0411-R1', true],
  ['0411', 'T-0411', false],
  // Too short, a phone number, a name.
  ['41', undefined, undefined],
  ['0532111', undefined, undefined],
  ['Tan 411', undefined, undefined],
  ['T-0', undefined, undefined],
])('"%s" means %s', (query, label, isNamed) => {
  const sought = soughtQuoteNumber(query);
  expect([sought?.label, sought?.isNamed]).toEqual([label, isNamed]);
});

test('a number finds all its revisions, and a revision itself alone', () => {
  const offers = [
    [411, 0],
    [411, 1],
    [411, 10],
    [4110, 0],
  ].map(([no, revizyon]) => quote.read(`${no}-${revizyon}`, { no, revizyon }, now));
  const found = (query: string) =>
    offers.filter((one) => hasSoughtNumber(one, soughtQuoteNumber(query)!)).map(({ id }) => id);
  expect(found('411')).toEqual(['411-0', '411-1', '411-10']);
  expect(found('t411r1')).toEqual(['411-1']);
});
