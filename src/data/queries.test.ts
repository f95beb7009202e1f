import { firstValueFrom, type Observable } from 'rxjs';
import { beforeAll, expect, test, vi } from 'vitest';
import * as appointments from '#/data/appointmentQueries';
import * as business from '#/data/businessQueries';
import * as cash from '#/data/cashQueries';
import * as contracts from '#/data/contractQueries';
import * as customers from '#/data/customerQueries';
import * as jobs from '#/data/jobQueries';
import * as materials from '#/data/materialQueries';
import * as payroll from '#/data/payrollQueries';
import * as purchases from '#/data/purchaseQueries';
import { repositoryOf, write } from '#/data/query.test.support';
import * as quotes from '#/data/quoteQueries';
import { loadActivitySince } from '#/data/recentActivity';
import type { DataRepository } from '#/data/repository';
import * as stock from '#/data/stockQueries';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';

vi.mock('#/data/query', () => import('#/data/query.test.support'));

const march = (day: number, hour = 12) => new Date(Date.UTC(2026, 2, day, hour));
const [start, end] = [march(1), march(31)];

beforeAll(() => {
  const team = buildBusiness({
    owner: 'patron',
    profile: { isletme: true, mudurAlisGorur: false },
    team: [
      { userName: 'satis', name: 'Selin', departments: ['satis'] },
      { userName: 'veren', name: 'Veli', departments: ['satis'], givesAppointments: true },
      { userName: 'ofis', name: 'Oya', departments: ['ofis'] },
      { userName: 'mudur', name: 'Mert', departments: ['mudur'] },
      { userName: 'usta', name: 'Ali', departments: ['usta'] },
      { userName: 'depo', name: 'Deniz', departments: ['depo'] },
      { userName: 'muhasebe', name: 'Meral', departments: ['muhasebe'] },
    ],
  });
  const alone = buildBusiness({ owner: 'tek' });
  write([...team.writes, ...alone.writes]);
});

type Query = (repository: DataRepository) => Observable<unknown> | Promise<unknown>;
const ask = async (uid: string, query: Query) => {
  const found = query(repositoryOf(uid));
  return 'subscribe' in found ? firstValueFrom(found) : found;
};

/** Each question as its pages ask it, by everybody who may. */
const questions: [who: string, questions: Record<string, Query>][] = [
  [
    'patron tek satis ofis muhasebe',
    {
      quotes: (r) => quotes.watchQuotes(r),
      customersQuotes: (r) => quotes.watchQuotesOfCustomer(r, 'x'),
      sentQuotes: (r) => quotes.watchSentQuotes(r),
      sentTotal: (r) => quotes.sentQuotesCountAndTotal(r).then((found) => expect(found).toBeDefined()),
      customers: (r) => customers.watchCustomers(r),
    },
  ],
];
test.each(questions)('%s', async (who, asked) => {
  for (const uid of who.split(' ')) {
    for (const [name, query] of Object.entries(asked)) {
      await expect(ask(uid, query), `${uid}: ${name}`).resolves.not.toThrow();
    }
  }
});
