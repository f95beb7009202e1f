/*
 * Sorts recent activity into fixed sections of lines that an owner can read and open. Discounts,
 * cancellations and count differences are gathered by helpers below, while large expenses and
 * logged events are picked in the main function. Records from before the start date are dropped,
 * and each section is then sorted by date. Sections without lines stay in the result with a text
 * of their own. Nothing is fetched here: the outcome depends only on the activity and the question
 * passed in.
 */
import { loggedEvents, type RecentActivity } from '#/data/recentActivity';
import { formatLira } from '#/kit/text/money';
import { formatPercentTr, formatQuantityWithUnit } from '#/kit/text/numbers';
import { compareDates } from '#/kit/text/order';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { CancellationInfo } from '#/model/cancellation';
import { movedAt } from '#/model/cashMovement';
import { jobTotal, jobWorkSummary } from '#/model/job';
import {
  isRetailSale,
  quoteCancellation,
  quoteGrossTotal,
  quoteNetTotal,
  quoteNumberLabel,
} from '#/model/quote';
import { movementKindLabel } from '#/model/stockMovement';

/** What a line is about; the id is "" where a whole list opens. */
export interface DigestLink {
  kind: 'teklif' | 'musteri' | 'kasa' | 'maas' | 'sayim' | 'stok' | 'toptanci' | 'satinalma';
  /**
   * Also "" for the cash desk and for salaries, which have no line of their own to open.
   */
  id: string;
}

export interface ExceptionDigestItem {
  title: string;
  subtitle: string;
  /**
   * Missing where the title already tells the size, as with count differences, or where there is
   * no sum, as with logged events.
   */
  amount?: number;
  date: Date;
  /**
   * Missing when there is nothing to open, such as a cancelled job without a customer.
   */
  link?: DigestLink | undefined;
}

export interface ExceptionDigestSection {
  key: 'indirim' | 'iptal' | 'sayim' | 'fiyat' | 'cikis' | 'toptanci' | 'satinalma';
  title: string;
  emptyText: string;
  /** Newest first. */
  items: ExceptionDigestItem[];
}

interface Question {
  since: Date;
  /** The owner's own doings are no exceptions. */
  ownerUid: string;
  /** From which amount on an expense is large; below 1 nobody wants to know. */
  largeExpense: number;
}

/** What somebody other than the owner did that he may want to look at, by kind. */
export function buildExceptionDigest(activity: RecentActivity, question: Question): ExceptionDigestSection[] {
  const { since, ownerUid, largeExpense } = question;
  // The start itself still counts. As a type guard it also turns away records without a date, so
  // the lines built after it have one.
  const isRecent = (date: Date | null): date is Date => date !== null && date >= since;
  // One name serves twice: it picks the group of events to look for and becomes the kind of the
  // link. The owner's own entries are left out by uid.
  const logged = (link: keyof typeof loggedEvents): ExceptionDigestItem[] =>
    activity.log
      .filter(
        ({ olay, yapanUid, tarih }) =>
          loggedEvents[link].some((one) => one === olay) && yapanUid !== ownerUid && isRecent(tarih),
      )
      .map(({ yazi, yapanAd, tarih }) => ({
        title: yazi,
        subtitle: yapanAd,
        date: tarih,
        link: { kind: link, id: '' },
      }));
  // Below 1 the section stays but has no lines and says that the notice is off. Without this check
  // a limit of 0 would let every expense through.
  const reportsExpenses = largeExpense >= 1;

  const sections: ExceptionDigestSection[] = [
    {
      key: 'indirim',
      title: 'Verilen indirimler',
      emptyText: 'Senden başka kimse indirimli teklif onaylamadı.',
      items: discountsOf(activity, ownerUid).filter(({ date }) => isRecent(date)),
    },
    {
      key: 'iptal',
      title: 'İptaller',
      emptyText: 'İptal edilen teklif, kasa, tahsilat ya da maaş kaydı yok.',
      items: cancellationsOf(activity).filter(({ date }) => isRecent(date)),
    },
    {
      key: 'sayim',
      title: 'Sayım farkları',
      emptyText: 'Sayımda fark çıkmadı.',
      items: [...countDifferencesOf(activity), ...deskDifferencesOf(activity)].filter(({ date }) =>
        isRecent(date),
      ),
    },
    {
      key: 'fiyat',
      title: 'Fiyat değişiklikleri ve arşiv',
      emptyText: 'Stokta fiyat değişmedi.',
      items: logged('stok'),
    },
    {
      key: 'cikis',
      title: reportsExpenses
        ? `Büyük para çıkışları (${formatLira(largeExpense)} ve üstü)`
        : 'Büyük para çıkışları',
      emptyText: reportsExpenses ? 'Sınırın üstünde kasa gideri yok.' : 'Büyük ödeme bildirimi kapalı.',
      items: activity.cashEntries
        .filter(
          (one) =>
            one.gider &&
            !one.iptal &&
            one.kaynak !== 'sayim' &&
            one.tutar >= largeExpense &&
            isRecent(movedAt(one)),
        )
        .filter(() => reportsExpenses)
        .map((one) => ({
          title: one.kategori || 'Gider',
          subtitle: one.aciklama,
          amount: one.tutar,
          date: movedAt(one),
          link: cashDesk,
        })),
    },
    {
      key: 'toptanci',
      title: 'Yeni toptancılar',
      emptyText: 'Yeni toptancı açılmadı, vergi numarası değişmedi.',
      items: logged('toptanci'),
    },
    {
      key: 'satinalma',
      title: 'Satın alma farkları',
      emptyText: 'Eksik, fazla ya da hasarlı gelen mal yok; fatura siparişe uydu.',
      items: logged('satinalma'),
    },
  ];
  // Sorts in place. That leaves the activity untouched, because each list was newly made by a
  // filter or map above.
  for (const { items } of sections) items.sort((a, b) => compareDates(b.date, a.date));
  return sections;
}

const cashDesk: DigestLink = { kind: 'kasa', id: '' };
/**
 * An empty id gives no link at all, so a caller can fall back with ?? as collections do.
 */
const customerLink = (id: string): DigestLink | undefined => (id ? { kind: 'musteri', id } : undefined);

function discountsOf({ quotes }: RecentActivity, ownerUid: string): ExceptionDigestItem[] {
  return quotes.flatMap((quote) => {
    const { onay, durum, indirim, onaylayan, onaylayanUid, onayTarihi } = quote;
    // A cancelled quote is left to the cancellations, so it doesn't appear twice.
    if (onay !== 'onaylandi' || durum === 'iptal' || indirim <= 0) return [];
    if (onaylayanUid === ownerUid || !onayTarihi) return [];
    // The share is taken of the total before the discount: 125 of 1000 gives 12.5 percent. A total
    // of 0 is told as 0 percent, since dividing by it would give no usable number.
    const total = quoteGrossTotal(quote);
    return {
      title: joinNonBlankWithDot([quoteNumberLabel(quote), quote.musteriAd]),
      subtitle: joinNonBlankWithDot([
        `İndirim ${formatPercentTr(total === 0 ? 0 : (indirim * 100) / total)}`,
        onaylayan && `onaylayan ${onaylayan}`,
      ]),
      amount: indirim,
      date: onayTarihi,
      link: { kind: 'teklif', id: quote.id },
    };
  });
}

/**
 * A line before it is known whether the record was cancelled. Subtitle and date are left out
 * because both come from the cancellation.
 */
type Cancelled = Omit<ExceptionDigestItem, 'subtitle' | 'date'> & { cancellation: CancellationInfo | null };

/**
 * Brings five kinds of record into one shape first and asks about the cancellation last, so
 * reason, name and date are handled in one place.
 */
function cancellationsOf(activity: RecentActivity): ExceptionDigestItem[] {
  const { quotes, jobs, cashEntries, collections, salaryPayments } = activity;
  // A salary that was cancelled took its entry in the desk with it: one thing, one line.
  const cancelledWithSalary = new Set(salaryPayments.flatMap(({ iptal, kasaId }) => (iptal ? [kasaId] : [])));
  // Holds the records that weren't cancelled too, with null as their cancellation; they fall out
  // below.
  const cancelled: Cancelled[] = [
    ...quotes.map((quote) => ({
      cancellation: quoteCancellation(quote),
      title: joinNonBlankWithDot([
        `${isRetailSale(quote) ? 'Satış' : 'Teklif'} ${quoteNumberLabel(quote)}`,
        quote.musteriAd,
      ]),
      amount: quoteNetTotal(quote),
      link: { kind: 'teklif', id: quote.id } as const,
    })),
    ...jobs.map((job) => ({
      cancellation: job.iptal,
      title: joinNonBlankWithDot([
        'İş',
        job.formNo === null ? '' : `form ${job.formNo}`,
        jobWorkSummary(job),
      ]),
      amount: jobTotal(job),
      link: customerLink(job.musteriId),
    })),
    ...cashEntries
      .filter(({ id }) => !cancelledWithSalary.has(id))
      .map(({ iptal, gider, kategori, aciklama, tutar }) => ({
        cancellation: iptal,
        title: joinNonBlankWithDot([`Kasa ${gider ? 'gideri' : 'geliri'}`, kategori || aciklama]),
        amount: tutar,
        link: cashDesk,
      })),
    ...collections.map(({ iptal, musteriAd, musteriId, yontem, tutar }) => ({
      cancellation: iptal,
      title: joinNonBlankWithDot(['Tahsilat', musteriAd || yontem]),
      amount: tutar,
      link: customerLink(musteriId) ?? cashDesk,
    })),
    ...salaryPayments.map(({ iptal, ad, tutar }) => ({
      cancellation: iptal,
      title: joinNonBlankWithDot(['Maaş ödemesi', ad]),
      amount: tutar,
      link: { kind: 'maas', id: '' } as const,
    })),
  ];
  return cancelled.flatMap(({ cancellation, ...item }) => {
    // A cancellation without a date is dropped as well, since it could be neither placed in the
    // period nor sorted.
    if (!cancellation?.tarih) return [];
    const { sebep, eden, tarih } = cancellation;
    // A missing reason is said in words, while a missing name just falls away: "sebep yok · Elif",
    // or only "sebep yok".
    return { ...item, subtitle: joinNonBlankWithDot([sebep || 'sebep yok', eden]), date: tarih };
  });
}

/**
 * Takes every movement it is given, corrections as well as counts, and leaves the period to the
 * caller.
 */
const countDifferencesOf = ({ movements }: RecentActivity): ExceptionDigestItem[] =>
  movements.map((movement) => {
    const { tur, ad, miktar, birim, aciklama, yapan, tarih, kaynak, stokId } = movement;
    // The quantity is formatted without its sign, which the title puts in front: −3 becomes "−"
    // and "3 adet". A blank unit counts as adet.
    const quantity = formatQuantityWithUnit(birim || 'adet', Math.abs(miktar));
    return {
      title: `${ad || 'Stok kartı'}: ${miktar > 0 ? '+' : '−'}${quantity}`,
      subtitle: joinNonBlankWithDot([movementKindLabel(movement), aciklama, yapan]),
      date: tarih,
      link: tur === 'sayim' && kaynak ? { kind: 'sayim', id: kaynak } : { kind: 'stok', id: stokId },
    };
  });

/**
 * Differences at the desk are cash entries with sayim as their source. The large expenses leave
 * that source out, so a big shortage is told here only. The sum stands in the title, as "eksik"
 * for an expense and "fazla" for an income.
 */
const deskDifferencesOf = ({ cashEntries }: RecentActivity): ExceptionDigestItem[] =>
  cashEntries
    .filter(({ kaynak, iptal }) => kaynak === 'sayim' && !iptal)
    .map(({ gider, tutar, aciklama, tarih }) => ({
      title: `Kasa: ${formatLira(tutar)} ${gider ? 'eksik' : 'fazla'}`,
      subtitle: aciklama,
      date: tarih,
      link: cashDesk,
    }));
