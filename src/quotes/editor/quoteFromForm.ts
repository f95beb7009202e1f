import { addDays } from '#/kit/text/calendar';
import type { AppointmentRecord } from '#/model/appointment';
import type { CustomerRecord } from '#/model/customer';
import { type CustomerDeviceRecord, customerDevices, deviceLine } from '#/model/device';
import type { LineItem } from '#/model/lineItem';
import { type QuoteRecord, quote } from '#/model/quote';
import { offersOffPremisesSwitch, type QuoteUnderEdit, savingApproves } from '#/model/quoteApproval';
import { quoteFigures } from '#/model/quoteFigures';
import { authorLabel } from '#/model/rights';
import { approvedBy } from '#/quotes/approval/approvedBy';
import { followUpDaysOf, type QuoteForm } from '#/quotes/editor/quoteForm';

export interface QuoteSaving {
  form: QuoteForm;
  edit: QuoteUnderEdit;
  customer: CustomerRecord;
  devices: readonly CustomerDeviceRecord[];
  /** The quote that is edited or replaced. */
  opened: QuoteRecord | undefined;
  /** The one that this quote ends. */
  meeting: AppointmentRecord | undefined;
  /** The one that the replaced version came from. */
  formerMeeting?: AppointmentRecord | null;
  id: string;
  no: number;
  now: Date;
}

/** The quote as it is saved: what the editor doesn't hold stays as it was opened. */
export function quoteFromForm(saving: QuoteSaving): QuoteRecord {
  const { form, edit, customer, meeting, now } = saving;
  const { followUpDays, ...written } = form;
  const base = baseOf(saving);
  const figures = quoteFigures(edit.draft, edit.business.isletme);
  return {
    ...base,
    ...written,
    musteriId: customer.id,
    musteriAd: form.musteriAd.trim(),
    ...deviceOf(saving),
    malzemeler: edit.business.isletme ? form.malzemeler.map(withoutCost) : form.malzemeler,
    iscilik: figures.labour,
    iscilikKalemleri: edit.business.isletme ? form.iscilikKalemleri : [],
    indirim: figures.discount,
    kararTarihi: followUpDay(base, followUpDays),
    gorusmeId: base.gorusmeId ?? meeting?.id ?? null,
    hazirlayanUid: base.hazirlayanUid || edit.person.id,
    isyeriDisi: form.isyeriDisi && offersOffPremisesSwitch(customer, edit.draft),
    ...approvalOf(edit, now),
  };
}

function baseOf({ opened, edit, id, no, now }: QuoteSaving): QuoteRecord {
  if (opened && !edit.isRevision) return opened;
  const fresh: QuoteRecord = {
    ...quote.read(id, {}, now),
    no,
    yapan: authorLabel(edit.person, edit.business),
    fiyatKdv: edit.business.fiyatKdv || 'yok',
  };
  if (!opened) return fresh;
  const { hazirlayanUid, tur, gorusmeId, revizyon } = opened;
  // Its prices are those that the customer knows.
  const kept = { hazirlayanUid, tur, gorusmeId, fiyatKdv: opened.fiyatKdv || fresh.fiyatKdv };
  return { ...fresh, ...kept, revizyon: revizyon + 1, oncekiId: opened.id };
}

/** An unchanged day keeps its hour too: the customer may have asked for one. */
function followUpDay(base: QuoteRecord, days: number | null): Date | null {
  if (days === null) return null;
  return followUpDaysOf(base) === days ? base.kararTarihi : addDays(base.tarih, days);
}

/** A team's quotes are read by people who may not see costs. */
const withoutCost = (line: LineItem): LineItem => ({ ...line, birimMaliyet: 0 });

/** Sales staff see no devices: what somebody else chose stays then. */
function deviceOf({ form, customer, devices, opened }: QuoteSaving) {
  const offered = customerDevices(devices, customer.id);
  if (offered.length === 0 && opened) return { cihazId: opened.cihazId, cihazBaslik: opened.cihazBaslik };
  const device = offered.find((one) => one.id === form.cihazId);
  return { cihazId: device?.id ?? null, cihazBaslik: device ? deviceLine(device) : '' };
}

/** An earlier approver's name stays until somebody decides anew. */
export function approvalOf(edit: QuoteUnderEdit, now: Date): Partial<QuoteRecord> {
  const { person, business } = edit;
  return savingApproves(edit)
    ? approvedBy(person, business, now)
    : { onay: business.isletme ? 'bekliyor' : '', onayNotu: '' };
}
