import { formatDate } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type AppointmentRecord, appointment, appointmentToMap, priorities } from '#/model/appointment';
import { appointmentMaterialList } from '#/model/appointmentMaterialList';
import { checklist } from '#/model/checklist';
import {
  type CustomerRecord,
  customer,
  customerActivityFields,
  customerArchiveFields,
  customerDisplayName,
} from '#/model/customer';
import { customerLink, noteForSoldWork, wordsWithApproval } from '#/model/customerLink';
import type { LineItem } from '#/model/lineItem';
import { type MaterialLine, newMaterialLine } from '#/model/materialLine';
import { materialRequestToMap } from '#/model/materialRequest';
import type { QuoteRecord } from '#/model/quote';
import { currentActorName, officeDuties } from '#/model/rights';
import type { Write } from '#/model/writes';
import { callable } from '#cloud/functions/callable';
import type { Caller } from '#cloud/functions/caller';
import { given } from '#cloud/functions/given';
import { ownerAnd, tell } from '#cloud/functions/notify/tell';
import { readOwnQuote } from '#cloud/functions/quotes/readOwnQuote';
import { Refusal } from '#cloud/functions/refusal';

const hour = 3600_000;
const form = {
  teklifId: given.id,
  randevuId: given.id,
  zaman: given.whole,
  sure: given.whole,
  aciklama: given.text,
  atananUid: given.optional(given.id),
  oncelik: given.oneOf(priorities.map((priority) => priority.key)),
  sozSaat: given.whole,
  /** As the form showed it to him, with who reads it. Former versions said nothing of that, and send none. */
  musteriNot: given.optional(given.textUpTo(100_000)),
  kontrolListesi: given.optional(given.id),
  malzemeListesi: given.listOf(given.map({ ad: given.text, stokId: given.optional(given.id) })),
};

/**
 * A salesperson whom the owner trusts with it plans the work of his own sale. He may write neither appointments
 * nor depot lists, so it is done for him here.
 */
export const salesAppointment = callable({
  name: 'satisRandevuVer',
  seconds: 60,
  arguments: form,
  may({ rights }) {
    if (rights.givesAppointments) return true;
    throw notHis();
  },
  async run({ args, caller, cloud: { now } }, read) {
    const { root } = caller;
    const quote = await readOwnQuote(args.teklifId, caller, read);
    if (quote.hazirlayanUid !== caller.uid) throw notHis();
    const path = `${root}/randevular/${args.randevuId}`;
    const made = await read.record(appointment, path);
    if (made && quote.randevuId === made.id) {
      return { answer: { atananAd: made.atananAd, kalem: made.malzemeListesi.length } };
    }
    refuseUnlessWaiting(quote, made !== undefined);

    const buyer = await read.record(customer, `${root}/musteriler/${quote.musteriId}`);
    const link = await read.record(customerLink, `${root}/musteriLinkleri/${quote.id}`);
    const meeting =
      quote.gorusmeId && (await read.record(appointment, `${root}/randevular/${quote.gorusmeId}`));
    const note = noteForSoldWork(meeting ? meeting.kesifNotu : '', wordsWithApproval(link));
    const questions =
      args.kontrolListesi &&
      (await read.record(checklist, `${root}/kontrolListeleri/${args.kontrolListesi}`));
    const lines = linesFromQuote(args.malzemeListesi, quote.malzemeler);
    const visit: AppointmentRecord = {
      ...appointment.read(args.randevuId, {}, now),
      ...customerFields(quote, buyer),
      ...technician(args.atananUid, caller),
      satisciUid: caller.uid,
      malzemeListesi: lines,
      malzemeTalepId: lines.length > 0 ? `liste_${args.randevuId}` : null,
      cihazId: quote.cihazId,
      cihazBaslik: quote.cihazBaslik,
      zaman: new Date(args.zaman),
      sure: args.sure < 1 ? 60 : args.sure,
      aciklama: args.aciklama,
      oncelik: args.oncelik,
      sozZamani: args.sozSaat > 0 ? new Date(now.getTime() + args.sozSaat * hour) : null,
      teklifId: quote.id,
      musteriNot: args.musteriNot ?? '',
      kontrolListesi: questions || null,
    };
    const writes: Write[] = [
      { path, set: { ...appointmentToMap(visit), ...(note && { kesifNotu: note }) } },
      { path: `${root}/teklifler/${quote.id}`, update: { randevuId: visit.id } },
    ];
    if (visit.malzemeTalepId) {
      const list = appointmentMaterialList(
        visit,
        lines,
        currentActorName(caller.person, caller.business),
        now,
      );
      writes.push({
        path: `${root}/malzemeTalepleri/${visit.malzemeTalepId}`,
        set: materialRequestToMap(list),
      });
    }
    if (buyer) {
      const update = {
        ...customerActivityFields(now),
        // He is back, as with an appointment that the office gives.
        ...(buyer.arsiv && customerArchiveFields(false, '')),
      };
      writes.push({ path: `${root}/musteriler/${buyer.id}`, update });
    }
    const planners = ownerAnd(caller.business, ...officeDuties);
    const about = joinNonBlankWithDot([visit.musteriAd, formatDate(visit.zaman, 'd MMMM HH:mm')]);
    return {
      writes,
      messages: tell(planners, 'Satış randevusu verildi', about, 'takvim'),
      answer: { atananAd: visit.atananAd, kalem: lines.length },
    };
  },
});

const notHis = () => new Refusal('permission-denied', 'Randevuyu planlama ya da patron verir.');

function refuseUnlessWaiting({ durum, randevuId }: QuoteRecord, idIsTaken: boolean): void {
  if (durum !== 'kabul') throw new Refusal('failed-precondition', 'Teklif henüz kabul edilmedi.');
  if (randevuId || idIsTaken) throw new Refusal('failed-precondition', 'Bu satışın randevusu var.');
}

function customerFields(quote: QuoteRecord, buyer: CustomerRecord | undefined) {
  return {
    musteriId: quote.musteriId,
    musteriAd: buyer ? customerDisplayName(buyer) : quote.musteriAd,
    musteriTel: buyer?.tel ?? '',
    musteriAdres: buyer?.adres ?? '',
    musteriIsletme: buyer?.isletme ?? false,
  };
}

function technician(uid: string | undefined, { business }: Caller) {
  if (!uid) return { atananUid: null, atananAd: '' };
  const member = business.ekip[uid];
  if (!member || member.durdu) throw new Refusal('failed-precondition', 'Seçilen usta ekipte görünmüyor.');
  return { atananUid: uid, atananAd: member.ad };
}

/** He chooses what goes to the depot; how much of it, the customer has agreed to. */
function linesFromQuote(
  chosen: readonly { ad: string; stokId?: string | undefined }[],
  sold: readonly LineItem[],
): MaterialLine[] {
  const left = [...sold];
  return chosen.flatMap(({ ad, stokId }) => {
    const linked = stokId ? left.find((line) => line.stokId === stokId) : undefined;
    // A line typed by hand may have met its stock card since.
    const line = linked ?? left.find((one) => !one.stokId && one.ad.trim() === ad.trim());
    if (!line) return [];
    left.splice(left.indexOf(line), 1);
    return [newMaterialLine({ ...line, stokId: stokId ?? null })];
  });
}
