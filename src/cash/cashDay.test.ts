import { expect, test } from 'vitest';
import { cashCountWrites, reckonDesk } from '#/cash/desk/cashCount';
import { approveHandoverWrites, requestHandoverWrites, takeOverWrites } from '#/cash/handover/handoverWrites';
import { jobPaymentWrites } from '#/cash/payment/jobPaymentWrites';
import { quotePaymentWrites } from '#/cash/payment/quotePaymentWrites';
import { buildStatementLines, overpaymentNote, statementBalance } from '#/cash/statement/statementLines';
import { customerBalance } from '#/customers/card/customerBalance';
import { amountToAsk } from '#/customers/receivables/sendPaymentReminder';
import { phonesOf } from '#/data/phonesOf.test.support';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { cashCustody, cashCustodyBalances, cashHandover, heldCash } from '#/model/cashCustody';
import { cashDeskOpening, cashDeskOpeningToMap, cashMovement } from '#/model/cashMovement';
import { collection } from '#/model/collection';
import { job } from '#/model/job';
import { ledgerFigures } from '#/model/ledgerFigures';
import { quote } from '#/model/quote';
import { openReceivables, outstandingOnJobs, outstandingOnSales } from '#/model/receivables';
import { readUserProfile } from '#/model/user';
import { staffSignInState } from '#cloud/functions/account/staffSignInState';
import { cancelCollection } from '#cloud/functions/money/cancelCollection';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const plain = (text: unknown) => String(text).replaceAll('\u00a0', ' ');
const opened = new Date(Date.now() - 3_600_000);
let minutes = 0;
const nextMinute = () => new Date(opened.getTime() + ++minutes * 60_000);

test('through a day of payments, hand-overs, a leaver and a count, desk, custody and accounts agree', async () => {
  const customer = { musteriId: 'ece', musteriAd: 'Ece Öz', tarih: opened };
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true, firmaAdi: 'Poyraz' },
      team: [
        { userName: 'burak', name: 'Burak Tan', departments: ['satis'] },
        { userName: 'su', name: 'Su Can', departments: ['muhasebe'] },
      ],
      documents: {
        'musteriler/ece': { ad: 'Ece Öz', satisciUid: 'burak' },
        'kasaTanimlari/acilis': cashDeskOpeningToMap({ tutar: 10_000, tarih: opened }),
        'teklifler/satis': {
          ...customer,
          durum: 'kabul',
          onay: 'onaylandi',
          hazirlayanUid: 'burak',
          iscilik: 1000,
          toplam: 1000,
          odenen: 0,
        },
        'isler/bakim': { ...customer, islemler: ['Bakım'], iscilik: 500, odenen: 0, kalan: 500 },
        'isler/montaj': { ...customer, islemler: ['Montaj'], iscilik: 800, odenen: 0, kalan: 800 },
      },
    }),
  );
  const { all, write } = phonesOf(cloud);
  const as = (uid: string) => {
    const [someone, business] = [uid, 'patron'].map((id) =>
      readUserProfile(id, cloud.stored(`users/${id}`)!),
    );
    return repositoryFor(someone!, business!);
  };
  let ids = 0;
  const writingAs = (uid: string) => ({
    repository: as(uid),
    newId: () => `yeni${++ids}`,
    now: nextMinute(),
  });

  const handovers = () => all('nakitTeslimleri', cashHandover);
  const balances = () => cashCustodyBalances(all('nakitZimmet', cashCustody), handovers());
  const desk = () => {
    const opening = cashDeskOpening.read(
      'acilis',
      cloud.stored('users/patron/kasaTanimlari/acilis')!,
      opened,
    );
    const [collections, movements] = [all('tahsilatlar', collection), all('kasa', cashMovement)];
    return {
      ...reckonDesk(opening, { collections, movements }, new Date()),
      month: ledgerFigures(collections, movements),
    };
  };

  // The seller takes cash for the sale; two colleagues take the same debt's money, one of them late.
  const sale = () => quote.read('satis', cloud.stored('users/patron/teklifler/satis')!, opened);
  await write('burak', quotePaymentWrites(sale(), { amount: 600, method: 'Nakit' }, writingAs('burak')));
  const debt = job.read('bakim', cloud.stored('users/patron/isler/bakim')!, opened);
  for (const uid of ['su', 'patron']) {
    const transfer = { method: 'Havale', customerName: 'Ece Öz', dayForRest: () => null } as const;
    await write(uid, jobPaymentWrites([{ job: debt, amount: 500 }], transfer, writingAs(uid)));
  }
  expect(desk()).toMatchObject({ expected: 11_000, month: { income: 1000 } });

  // He hands over 400, of which 380 are counted, and leaves: the office takes the rest from his row.
  const newId = () => 'teslim';
  await write('burak', requestHandoverWrites(as('burak'), 400, newId));
  await write('su', approveHandoverWrites(as('su'), handovers()[0]!, 380, nextMinute()));
  const takeOver = () => takeOverWrites(as('su'), balances()[0]!, handovers(), 220, nextMinute());
  await expect(write('su', takeOver())).rejects.toMatchObject({ status: 'PERMISSION_DENIED' });
  await cloud.call(staffSignInState, 'patron', { uid: 'burak', kapali: true });
  const taken = takeOver();
  await write('su', taken);
  await expect(write('patron', taken)).rejects.toMatchObject({ status: 'PERMISSION_DENIED' });
  expect(balances()).toEqual([]);
  expect(desk()).toMatchObject({ expected: 11_600, month: { income: 1600 } });

  // Fifty are missing in the desk, which can't be passed over in silence.
  const { repository, now } = writingAs('su');
  const count = cashCountWrites(repository, desk(), 11_550, now);
  await expect(write('su', count.slice(1))).rejects.toMatchObject({ status: 'PERMISSION_DENIED' });
  await write('su', count);
  expect(desk()).toMatchObject({ expected: 11_550, month: { income: 1600, expense: 50, net: 1550 } });

  // The customer's page, his statement and what he is asked for.
  const books = () => ({
    jobs: all('isler', job),
    quotes: all('teklifler', quote),
    collections: all('tahsilatlar', collection).filter(({ iptal }) => !iptal),
  });
  const account = () => {
    const { jobs, quotes } = books();
    const open = openReceivables(jobs, quotes, true);
    const balance = statementBalance(buildStatementLines(books()));
    return {
      open: outstandingOnJobs(open) + outstandingOnSales(open),
      card: customerBalance(jobs, quotes, true)!.tiles.map(({ value }) => plain(value)),
      balance,
      note: plain(overpaymentNote(books(), balance) ?? ''),
      asked: amountToAsk({ amount: 800, title: 'Montaj' }, books()),
    };
  };
  expect(account()).toEqual({
    open: 1200,
    card: ['2.300 ₺', '1.600 ₺', '1.200 ₺'],
    balance: 700,
    note: 'Fazla ödenen 500 ₺ bakiyeden düşüldü; açık kayıtların kalanı 1.200 ₺.',
    asked: { amount: 700, title: '', overpaid: 500 },
  });

  // One of the two payments was none; neither was the seller's, whose cash lies in the desk all the same.
  const [ofSeller, ofAccountant] = all('tahsilatlar', collection).sort((a, b) => +a.tarih - +b.tarih);
  for (const { id } of [ofAccountant!, ofSeller!])
    await cloud.call(cancelCollection, 'su', { tahsilatId: id, sebep: 'Yanlış' });
  expect(account()).toMatchObject({
    open: 1800,
    balance: 1800,
    note: '',
    asked: { amount: 800, overpaid: 0 },
  });
  expect(balances().map(heldCash)).toEqual([-600]);
  expect(desk().month).toMatchObject({ collected: 1100, typedIncome: 0 });
  expect(await cloud.repeatEvents()).toEqual([]);
});
