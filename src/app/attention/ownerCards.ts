/*
 * Builds cards that only the owner gets to see filled: server trouble, company documents that run
 * out, and customers to remind of maintenance or an ending warranty. The server and document cards
 * are built anew on each call and come back without lines for anybody else, while the reminders
 * return no cards at all. Since the reminder lists can be long, their cards are kept in
 * `cardsOfDue` for as long as the same `DueRecords` object is passed in.
 */
import { type AttentionView, preview } from '#/app/attention/attentionView';
import type { HomeCard } from '#/app/attention/homeCard';
import { openAttentionGroupPage } from '#/app/attention/pages';
import type { DueRecords } from '#/app/today/due/dueRecords';
import { maintenanceReminderPage, warrantyReminderPage } from '#/app/today/pages';
import { deviceMaintenanceStatus } from '#/customers/device/deviceTexts';
import { pushScreen } from '#/kit/pages/pageStack';
import { daysBetween } from '#/kit/text/calendar';
import { formatDateDdMmYyyy, formatDayMonth } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { documentDaysLeft } from '#/model/companyDocument';
import { customerDisplayName } from '#/model/customer';
import { deviceTitle, nextMaintenanceDate } from '#/model/device';
import { jobWorkSummary, warrantyEndDate } from '#/model/job';
import { companyDocumentsPage } from '#/settings/pages';
import IconBuild from '~icons/ic/outline-build';
import IconStorage from '~icons/ic/outline-storage';
import IconVerified from '~icons/ic/outline-verified';
import IconVerifiedUser from '~icons/ic/outline-verified-user';

/** What the firm's own server would tell in its window alone. */
export function serverCards({ business, rights, now }: AttentionView): HomeCard[] {
  // The line exists only with a start date and for the owner. That date is part of the key, so
  // trouble that ends and later begins again counts as new, while a growing number of days in the
  // summary doesn't change the key.
  const card = (title: string, since: Date | null, summary: string, detail: string): HomeCard => ({
    kind: 'sunucu',
    title,
    area: 'İŞLETME',
    icon: IconStorage,
    severity: 'uyari',
    summary,
    detail,
    lines:
      since && rights.isOwner
        ? [{ key: `${title}:${since.getTime()}`, title: summary, subtitle: detail }]
        : [],
  });
  const { diskDoluyor, kopyasiz } = business;
  // Without a date there is nothing to count, and the 0 also keeps the copy card empty further
  // down.
  const days = kopyasiz ? daysBetween(now, kopyasiz) : 0;
  return [
    card(
      'Sunucunun diski',
      diskDoluyor,
      'Sunucunun diski doluyor',
      'Dolarsa kimse kayıt giremez. Yer aç ya da diski büyüt.',
    ),
    card(
      'Diğer diskteki kopya',
      // On the first day the disk may only be on its way.
      days > 0 ? kopyasiz : null,
      `Kayıtlar ${days} gündür diğer diske tam kopyalanamıyor`,
      'Diğer disk takılı mı, yeri var mı? Nedeni sunucu günlüğünde yazar. Sunucunun diski bozulursa kopyalanmayan kayıt ve fotoğraflar geri gelmez.',
    ),
  ];
}

/** Certificates that the business must not let expire. */
export function companyDocumentCard({ business, rights, now }: AttentionView): HomeCard {
  // Anybody but the owner starts from an empty list, so the steps below need no further check of
  // rights.
  const expiring = (rights.isOwner ? business.belgeOzeti : [])
    .flatMap((one) => {
      const days = documentDaysLeft(one, now);
      // Drops or extends a document in one step. A null count of days leaves it out, 31 days are
      // too many, 30 are not, and negative counts stay in because those documents have already
      // expired. The `!` relies on a count existing only where there is a `bitis`.
      return days !== null && days <= 30 ? [{ ...one, days, date: formatDateDdMmYyyy(one.bitis!) }] : [];
    })
    .sort((a, b) => a.days - b.days);
  const expired = expiring.filter(({ days }) => days < 0);
  // Expired documents take over the summary and the detail, but the lines still list them all.
  // With -3, 5 and 20 days left, the summary tells of one expired document and the card has three
  // lines, the expired one first.
  const told = expired.length > 0 ? expired : expiring;
  const onTap = () => pushScreen(companyDocumentsPage);
  return {
    kind: 'belge',
    title: 'İşletme belgeleri',
    area: 'İŞLETME',
    icon: IconVerified,
    severity: 'uyari',
    summary: `${told.length} belgenin süresi ${expired.length > 0 ? 'doldu' : 'doluyor'}`,
    detail: preview(told.map((one) => one.ad)),
    lines: expiring.map(({ id, ad, no, days, date }) => ({
      key: `belge:${id}:${expiryStep(days)}`,
      title: no ? `${ad} · No ${no}` : ad,
      subtitle: days === 0 ? 'Bugün bitiyor' : `${days < 0 ? 'Süresi doldu' : `${days} gün kaldı`} · ${date}`,
      onTap,
    })),
    onTap,
  };
}

/** Told anew at each of these. */
function expiryStep(daysLeft: number): string {
  // The order of the checks matters, since a negative number would also pass `<= 7`. Counting down
  // from 30, the step is '30' down to 8 days, '7' from 7 to 1, then 'bugun' and 'doldu', so the
  // key changes three times and not daily.
  if (daysLeft < 0) return 'doldu';
  if (daysLeft === 0) return 'bugun';
  return daysLeft <= 7 ? '7' : '30';
}

/**
 * Keyed by the object itself, not by its content, so changing a `DueRecords` in place would not
 * renew its cards. The weak reference lets old records and their cards be freed together.
 */
const cardsOfDue = new WeakMap<DueRecords, HomeCard[]>();

/** Customers who would be glad to be called. There may be thousands, so the cards are made once for the same records. */
export function reminderCards({ rights, now }: AttentionView, due: DueRecords): HomeCard[] {
  // Must stay ahead of the lookup: the stored cards don't record for whom they were made.
  if (!rights.isOwner) return [];
  // Texts that depend on `now` are those of the first call with these records; a new `DueRecords`
  // object brings new ones.
  const known = cardsOfDue.get(due);
  if (known) return known;
  const { maintenance = [], warranties = [] } = due;
  // The maintenance key holds the next due date, so a device gets a new key once that date moves.
  // The `!` on that date and on the warranty's end requires that the due lists hold only records
  // that have one.
  const cards: HomeCard[] = [
    {
      kind: 'bakim',
      title: 'Bakımı gelen cihazlar',
      area: 'BAKIM',
      icon: IconBuild,
      severity: 'bilgi',
      summary: `${maintenance.length} cihazın bakımı geldi`,
      lines: maintenance.map(({ device, customer }) => ({
        key: `bakim:${device.id}:${nextMaintenanceDate(device)!.getTime()}`,
        title: customerDisplayName(customer),
        subtitle: joinNonBlankWithDot([deviceTitle(device), deviceMaintenanceStatus(device, now).text]),
        onTap: () => pushScreen(maintenanceReminderPage, { device, customer }),
      })),
      onTap: openAttentionGroupPage('bakim', 'Bakımı gelen cihazlar'),
    },
    {
      kind: 'garanti',
      title: 'Garantisi biten işler',
      area: 'BAKIM',
      icon: IconVerifiedUser,
      severity: 'bilgi',
      summary: `${warranties.length} işin garantisi bitiyor`,
      lines: warranties.map(({ job, customer }) => ({
        key: `garanti:${job.id}`,
        title: customerDisplayName(customer),
        subtitle: joinNonBlankWithDot([
          jobWorkSummary(job),
          `Garanti ${formatDayMonth(warrantyEndDate(job)!)}`,
        ]),
        onTap: () => pushScreen(warrantyReminderPage, { job, customer }),
      })),
      onTap: openAttentionGroupPage('garanti', 'Garantisi biten işler'),
    },
  ];
  // Stored even if both lists are empty, as an array of two cards without lines, so the next call
  // finds it too.
  cardsOfDue.set(due, cards);
  return cards;
}
