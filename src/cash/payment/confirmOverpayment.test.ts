import { expect, test, vi } from 'vitest';
import { confirmOverpayment } from '#/cash/payment/confirmOverpayment';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { member, owner } from '#/model/samples.test.support';
import { readUserProfile } from '#/model/user';

vi.mock('#/kit/dialogs/confirmAction');

test.each([
  ['accounting', repositoryFor(member('muhasebe'), owner), 'haric', true],
  ['accounting, of a price with VAT', repositoryFor(member('muhasebe'), owner), 'dahil', false],
  ['a seller', repositoryFor(member('satis'), owner), 'haric', false],
  ['a representative', repositoryFor(readUserProfile('t', { rol: 'temsilci' })), 'haric', false],
] as const)(
  'more than is owed: only who has "Borç yaz" is sent there for the VAT: %s',
  (_, by, vatChoice, isSent) => {
    void confirmOverpayment(by, { amount: 1200, due: 1000, vatChoice });
    expect(vi.mocked(confirmAction).mock.lastCall![0].text.includes('"Borç yaz"')).toBe(isSent);
  },
);
