import { BehaviorSubject } from 'rxjs';
import { afterEach, expect, test, vi } from 'vitest';
import { SharedLists } from '#/account/SharedLists';
import { customerAsOfNow } from '#/data/customerQueries';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { appointmentEditorPage } from '#/jobs/pages';
import { giveAppointment, planSale } from '#/jobs/planWork';
import { ask } from '#/kit/dialogs/ask';
import { dropAllViews, openViews } from '#/kit/pages/pageStack';
import { customer } from '#/model/customer';
import { device } from '#/model/device';
import { quote } from '#/model/quote';
import { member, now, owner, plain, stored } from '#/model/samples.test.support';
import { user } from '#/model/user';
import { quotePage } from '#/quotes/pages';

vi.mock('#/data/customerQueries');
vi.mock('#/kit/dialogs/ask');
const whileBusy = vi.hoisted(() => vi.fn((_: string, work: Promise<unknown>) => work));
vi.mock('#/kit/dialogs/whileBusy', () => ({ whileBusy }));

afterEach(dropAllViews);

const ada = customer.read('ada', { ad: 'Ada' }, now);
const sale = quote.read('satis', { musteriId: 'ada' }, now);

test.each([
  ['the list has its customer', [ada], null, appointmentEditorPage],
  ['right after the start, when the list is still awaited', undefined, ada, appointmentEditorPage],
  ['the card is newer than the list', [], ada, appointmentEditorPage],
  ['there is no card that he may read', [], null, quotePage],
])('a sale gets its work day: %s', async (_, listed, onServer, page) => {
  vi.mocked(customerAsOfNow).mockResolvedValue(onServer);
  const customers = new BehaviorSubject(listed) as Parameters<typeof planSale>[0]['customers'];
  void planSale({ customers, repository: repositoryFor(owner) }, sale);
  await vi.waitFor(() => expect(openViews.get()).toHaveLength(1));
  expect(openViews.get()[0]!.page).toBe(page);
});

const sold = (no: number, musteriId = 'ada') =>
  quote.read(`s${no}`, { no, musteriId, aciklama: 'Kombi değişimi', iscilik: 87_370 }, now);
const yes = { durum: 'gonderildi', musteriOnay: { ad: 'Ada', tarih: stored(now) } };
const agreed = quote.read('s6', { no: 6, musteriId: 'ada', ...yes }, now);
const boiler = device.read('kombi', {}, now);
const aCall = { customer: ada, initialDay: now, device: boiler };

test.each([
  ['nothing of his waits', owner, [sold(9, 'ece')], undefined, aCall],
  ['it is for his sale', owner, [sold(8)], 'T-0008 için', { customer: ada, initialDay: now, quote: sold(8) }],
  [
    'he has said yes on a link',
    owner,
    [agreed],
    'T-0006 için',
    { customer: ada, initialDay: now, quote: agreed },
  ],
  ['it is for other work', owner, [sold(7), sold(8)], 'Başka iş için', aCall],
  ['the question is left', owner, [sold(8)], 'back', undefined],
  ['a seller arranges a meeting', member('satis'), [sold(8)], undefined, aCall],
])('a visit that a customer asks for: %s', async (_, person, sales, answer, opened) => {
  vi.mocked(ask).mockImplementation(async ({ answers }) => answers[answer!]);
  vi.mocked(ask).mockClear();
  const session = Object.assign(new SharedLists(), {
    currentUser: new BehaviorSubject(person),
    business: new BehaviorSubject(owner),
  });
  session.salesAwaitingAppointment.next(sales.filter((one) => !one.musteriOnay));
  session.sentQuotes.next(sales.filter((one) => one.musteriOnay));
  await giveAppointment(session, aCall);
  expect(openViews.get().map(({ props }) => props)).toEqual(opened ? [opened] : []);
  expect(ask).toHaveBeenCalledTimes(answer ? 1 : 0);
  if (sales.length > 1) {
    expect(plain(String(vi.mocked(ask).mock.lastCall![0].text))).toBe(
      'T-0007 · Kombi değişimi · 87.370 ₺\nT-0008 · Kombi değişimi · 87.370 ₺\nBu randevu bunlardan biri için mi?',
    );
  }
});

test('right after the start he is asked, too: what his customer has said yes to is still on its way', async () => {
  vi.mocked(ask).mockResolvedValue(undefined);
  vi.mocked(ask).mockClear();
  const session = Object.assign(new SharedLists(), {
    currentUser: new BehaviorSubject(owner),
    business: new BehaviorSubject(owner),
  });
  session.salesAwaitingAppointment.next([]);
  const given = giveAppointment(session, aCall);
  expect(whileBusy).toHaveBeenCalledOnce();
  session.sentQuotes.next([agreed]);
  await given;
  expect(ask).toHaveBeenCalledOnce();

  await giveAppointment(session, aCall);
  expect(whileBusy, 'nothing covers the page once the lists are here').toHaveBeenCalledOnce();
});

test('a representative only arranges meetings, whatever his customer has said yes to', async () => {
  const representative = user.read('patron', { rol: 'temsilci' }, now);
  const session = Object.assign(new SharedLists(), {
    currentUser: new BehaviorSubject(representative),
    business: new BehaviorSubject(representative),
  });
  session.sentQuotes.next([agreed]);
  await giveAppointment(session, aCall);
  expect(openViews.get().map(({ props }) => props)).toEqual([aCall]);
});
