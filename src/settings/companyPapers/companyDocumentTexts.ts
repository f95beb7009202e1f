import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type CompanyDocumentRecord, documentDaysLeft } from '#/model/companyDocument';

const numberText = ({ no }: CompanyDocumentRecord) => (no ? `No ${no}` : '');
const dayText = (word: string, day: Date | null) => (day ? `${word} ${formatDateDdMmYyyy(day)}` : '');

/** How a document stands in the list. */
export const companyDocumentRow = (one: CompanyDocumentRecord, today: Date) => ({
  title: joinNonBlankWithDot([one.ad, one.kisi]),
  facts: joinNonBlankWithDot([numberText(one), one.veren, dayText('bitiş', one.bitis)]),
  /** Only while there is something to do about it. */
  expiry: expiryText(documentDaysLeft(one, today)),
});

function expiryText(days: number | null): string {
  if (days === null || days > 60) return '';
  if (days < 0) return 'süresi doldu';
  return days === 0 ? 'bugün bitiyor' : `${days} gün kaldı`;
}

/** All that is known of it, in a line. */
export const companyDocumentFacts = (one: CompanyDocumentRecord) =>
  joinNonBlankWithDot([
    one.kisi,
    numberText(one),
    one.veren,
    dayText('alınış', one.alinma),
    dayText('bitiş', one.bitis),
  ]);
