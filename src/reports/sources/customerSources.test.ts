import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { countCustomerSources } from '#/reports/sources/customerSources';

test('customers by where they came from, this month and in all', () => {
  const came = (kaynak: string, year: number, month: number) => ({
    kaynak,
    olusturma: momentAt(year, month, 5),
  });
  const customers = [
    came('Tabela', 2026, 11),
    came('Referans', 2026, 12),
    came('Referans', 2025, 12),
    came('', 2026, 12),
  ];
  expect(
    countCustomerSources(customers, momentAt(2026, 12, 30)).map(
      (one) => `${one.source} ${one.thisMonth} ${one.total}`,
    ),
  ).toEqual([
    'Referans 1 2',
    'Basılı reklam 0 0',
    'İnternet 0 0',
    'Diğer 0 0',
    'Belirtilmedi 1 1',
    'Tabela 0 1',
  ]);
});
