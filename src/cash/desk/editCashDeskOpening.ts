import { refuseDeleteUnlessOwner } from '#/account/refuseDeleteUnlessOwner';
import { askAmount } from '#/cash/askAmount';
import {
  cashCountWrites,
  countComparisonText,
  hasHadColleagues,
  openingWrite,
  type ReckonedDesk,
} from '#/cash/desk/cashCount';
import { within } from '#/data/cloudFailure';
import { trackPendingWrite } from '#/data/pendingWrites';
import { countOf } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import { formatLira } from '#/kit/text/money';

const countedMoney = 'Kasa + banka';

/** The first time, the business writes how much money it has. */
export async function openCashDesk(repository: DataRepository): Promise<void> {
  const isOnLine = await knowsAllMoney(repository);
  const amount = await askAmount({
    title: 'Kasadaki para',
    text: 'Şu an elinde ve hesabında işe ait ne kadar para var? Kartla alınıp bankaya henüz geçmeyen de girer. Bundan sonraki tahsilat, gelir ve giderler eklenerek "Kasada şu an" hesaplanır.',
    label: countedMoney,
    yes: 'Kaydet',
    mayBeZero: true,
  });
  if (typeof amount !== 'number') return;
  const writes = [openingWrite(repository, amount, { now: new Date(), isOnLine })];
  trackPendingWrite(writes, 'Kasa açılışı', 'kasadaki para bu arada yazılmış');
}

/**
 * "Say". `deskNow` is asked again at the end: a customer may have paid while the money was counted. What was shown is
 * what the count was held against, so another amount is asked about anew, unless the new money was counted too.
 * Without a connection nobody knows what colleagues have put into the desk: money that is missing would then be in no
 * book, or stand there twice. Only who may remove the opening may begin anew all the same.
 */
export async function countCashDesk(
  repository: DataRepository,
  deskNow: () => ReckonedDesk | undefined,
): Promise<void> {
  const isOnLine = await knowsAllMoney(repository);
  let expected = isOnLine ? deskNow()?.expected : undefined;
  if (repository.isEmployee && expected === undefined) {
    showSnackMessage('Kasa, bağlantı gelince sayılır: içinde ne kadar olması gerektiği şu an bilinmiyor.');
    return;
  }
  let lead =
    expected === undefined
      ? 'Bağlantı yok: kasada ne kadar olması gerektiği bilinmiyor, fark yazılmaz.'
      : `Hesaba göre elinde ve hesabında olması gereken: ${formatLira(expected)}`;
  while (true) {
    const counted = await askCounted(repository, expected, lead);
    if (counted === undefined) return;
    if (counted === 'instead') return removeCashDeskOpening(repository);

    const now = new Date();
    if (expected === undefined) {
      trackPendingWrite([openingWrite(repository, counted, { now, isOnLine })], 'Kasa açılışı');
      return;
    }
    const latest = deskNow();
    if (!latest) {
      showSnackMessage('Sayım kaydedilmedi: kasa bu arada sayılmış ya da kaldırılmış. Yeniden say.');
      return;
    }
    const change = Math.abs(latest.expected - expected);
    if (change === 0 || counted === latest.expected) {
      trackPendingWrite(
        cashCountWrites(repository, latest, counted, now),
        'Kasa sayımı',
        'kasa bu arada sayılmış',
      );
      showSnackMessage(
        latest.expected === counted
          ? 'Kasa tutuyor; sayım kaydedildi.'
          : `Sayım kaydedildi. Fark (${countComparisonText(latest.expected, counted)}) Kasa'ya yazıldı.`,
      );
      return;
    }
    expected = latest.expected;
    lead = `Sen sayarken kasa ${formatLira(change)} değişti: şimdi elinde ve hesabında ${formatLira(expected)} olmalı. Yeniden say.`;
  }
}

function askCounted(repository: DataRepository, expected: number | undefined, lead: string) {
  const toldOwner = repository.isEmployee ? ' ve patrona bildirilir' : '';
  const howTo = 'Kasadaki parayı say, bankadakini ve kartla alınıp bankaya henüz geçmeyeni ekle, toplamı yaz';
  return askAmount({
    title: 'Kasayı say',
    lead,
    label: countedMoney,
    mayBeZero: true,
    instead: repository.isEmployee ? undefined : 'Kaldır',
    ...(expected === undefined
      ? {
          text: `${howTo}; hesap bugünden yeniden başlar. Eski kayıtlar silinmez.`,
          yes: 'Yeniden başlat',
        }
      : {
          text: `${howTo}. Tutmazsa fark Kasa'ya "Kasa sayım farkı" olarak yazılır${toldOwner}; hesap saydığın tutardan devam eder.`,
          yes: 'Kaydet',
          compare: (amount: number) => ({
            text: `${countComparisonText(expected, amount)}${amount === expected ? '' : ". Kaydedince fark Kasa'ya yazılır."}`,
            tone: amount < expected ? ('hata' as const) : ('bilgi' as const),
          }),
        }),
  });
}

const knowsAllMoney = async (repository: DataRepository) =>
  !hasHadColleagues(repository) || (await whileBusy('Kasaya bakılıyor…', isConnected(repository)));

/**
 * A page that was loaded an hour ago doesn't know what colleagues have put into the desk since. A count is always the
 * server's answer; a document may still come from the phone.
 */
async function isConnected(repository: DataRepository): Promise<boolean> {
  try {
    await within(6, countOf({ path: repository.path('kasaTanimlari') }));
    return true;
  } catch {
    return false;
  }
}

async function removeCashDeskOpening(repository: DataRepository): Promise<void> {
  if (refuseDeleteUnlessOwner(repository)) return;
  const isSure = await confirmAction({
    title: 'Son sayım kaldırılsın mı?',
    text: 'Kasadaki parayı yeniden yazana dek ne kadar olması gerektiği hesaplanmaz, eksik para fark edilmez. Kasa kayıtları silinmez.',
    yes: 'Kaldır',
  });
  if (!isSure) return;
  const path = repository.path('kasaTanimlari', 'acilis');
  trackPendingWrite([{ path, delete: true }], 'Kasa açılışının silinmesi');
}
