/*
 * Takes an appointment from the editor to storage. The checks run first and in order: salesperson,
 * message, whether a new visit may still be planned, whether a known one may still be changed.
 * Then the visit is built and goes one of two ways: a person's own sale waits for a server
 * function, anything else is written as a batch without waiting. Only after that does the page
 * close and WhatsApp open.
 */
import { useState } from 'react';
import { useAppState } from '#/account/appState';
import { updateCustomer } from '#/customers/customerWrites';
import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { asItStands } from '#/data/asItStands';
import { callFunction } from '#/data/cloudFunctions';
import { callableErrorText } from '#/data/errorTexts';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import { soon } from '#/data/soon';
import { useOnceRead } from '#/data/useOnceRead';
import { appointmentFromEditor } from '#/jobs/editor/appointmentFromEditor';
import { appointmentSaveWrites } from '#/jobs/editor/appointmentSaveWrites';
import { linkedToStock } from '#/jobs/editor/materialLines';
import { mayStillBePlanned } from '#/jobs/editor/mayStillBePlanned';
import { salesAppointmentPayload } from '#/jobs/editor/salesAppointmentPayload';
import { salesAppointmentConfirmation, savedAppointmentText } from '#/jobs/editor/savedAppointmentText';
import type { AppointmentEditor } from '#/jobs/editor/useAppointmentEditor';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { usePage } from '#/kit/pages/usePage';
import { formatDayMonthTime } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';
import { replannedMeanwhile, visitIsOver } from '#/model/appointmentState';
import { noteForSoldWork } from '#/model/customerLink';
import { currentActorName } from '#/model/rights';

const customerWasTold = '(müşteriye yazdıysan düzelt)';

/** What the editor's buttons do. The page closes once the appointment is on its way. */
export function useSaveAppointment(editor: AppointmentEditor) {
  const { repository, activeStockCards } = useAppState();
  const page = usePage<boolean>();
  // A second attempt, after the server couldn't be reached, is about the same appointment.
  const [id] = useState(() => editor.opened.appointment?.id ?? newId());
  // What this person knows of the visit: the page follows what colleagues change, he may not have noticed.
  const [seen, setSeen] = useState(editor.opened.appointment);
  // A save that is under way keeps these values through all its waits, even if the editor renders
  // anew meanwhile.
  const { opened, isNew, form, start, rights, person, business } = editor;
  const { customer, appointment: before, quote, sourceVisit } = opened;

  async function saveAppointmentEditor(sendMessage: boolean) {
    if (form.tur === 'gorusme' && !editor.slot.assigneeUid) {
      showSnackMessage('Görüşmeye gidecek satışçıyı seç.');
      return;
    }
    // A "no" to either question ends the whole save, not just the message.
    if (sendMessage && !(await messageMayGo())) return;
    // The id lets an earlier attempt of this same appointment pass when its answer was lost. If
    // somebody else's visit stands there, the page closes without saving.
    if (isNew && !(await mayStillBePlanned(repository, opened, id))) return page.close();
    if (seen && !(await mayStillBeChanged(seen))) return;
    // The stock cards are needed only to link typed lines, so an empty list doesn't wait for them.
    const cards = form.materials.length > 0 ? await soon(activeStockCards) : [];
    // The page may have been left during the waits above; nothing has been written yet, so the
    // save stops here.
    if (!page.isOpen()) return;

    // Built after the last wait before writing. Where the depot's list stands, sentMaterials
    // replaces the lines of the form, and those lines aren't linked to stock again.
    const visit = appointmentFromEditor({
      id,
      opened,
      rights,
      person,
      business,
      devices: editor.devices,
      now: new Date(),
      form: {
        ...form,
        materials: editor.sentMaterials ?? form.materials.map((line) => linkedToStock(line, cards)),
      },
    });
    if (rights.isOwnSale && quote) {
      if (!(await saveSalesAppointment(visit, quote.id))) return;
    } else saveAppointmentBatch(visit);
    // The sale's server call takes time. Whoever left the page during it has his appointment, but
    // WhatsApp doesn't open over what he is doing now.
    if (!page.isOpen()) return;
    // Many phones close this application while WhatsApp is open: the saved visit would come back as half written.
    page.close(true);
    if (sendMessage) await openWhatsAppChat(customer.tel, editor.message);
  }

  /** Told once, it counts as seen: the next "Kaydet" goes through. */
  async function mayStillBeChanged(known: AppointmentRecord): Promise<boolean> {
    // Read here and not inside asItStands, because the record is needed again below when the check
    // turns it down.
    const latest = await appointmentAsOfNow(repository, id);
    const visit = await asItStands(
      Promise.resolve(latest),
      (one) => visitIsOver(one) ?? replannedMeanwhile(known, one, editor.slot),
    );
    // The next attempt compares with this newer record, so the same replanning isn't reported
    // twice. A visit that is over is still stopped each time, since visitIsOver doesn't look at
    // what was seen.
    if (!visit && latest) setSeen(latest);
    return visit !== undefined;
  }

  async function messageMayGo(): Promise<boolean> {
    const when = formatDayMonthTime(start);
    const sendsAnyway = { yes: 'Yine de gönder', destructive: false };
    // Both questions can come in one save: first the outdated text, then the past time.
    if (editor.messageIsOutOfDate) {
      const goes = await confirmAction({
        title: 'Mesajdaki gün ya da saat eski',
        text: `Mesajı sen değiştirdin; randevu ${when} ama mesajda bu yazmıyor. Mesaj bu hâliyle gönderilsin mi? "Vazgeç" deyip "Mesajı yenile"ye dokunabilirsin.`,
        ...sendsAnyway,
      });
      if (!goes) return false;
    }
    // Changing an existing appointment doesn't ask about a past time.
    if (!isNew || start >= new Date()) return true;
    return confirmAction({
      title: 'Randevunun zamanı geçmiş',
      text: `Randevu ${when}; bu an geçti. Müşteriye geçmiş tarihli onay gönderilsin mi? "Vazgeç" deyip günü ya da saati değiştirebilirsin.`,
      ...sendsAnyway,
    });
  }

  function saveAppointmentBatch(visit: AppointmentRecord) {
    // This is a write of its own, made before the batch and not part of it.
    if (visit.tur === 'gorusme' && rights.choosesSalesperson && visit.satisciUid !== customer.satisciUid) {
      // A sales meeting that goes to somebody else takes the customer along.
      updateCustomer(repository, customer.id, { satisciUid: visit.satisciUid });
    }
    const writes = appointmentSaveWrites(repository, {
      visit,
      before,
      quote,
      sourceVisit,
      now: new Date(),
      note: visit.tur === 'is' ? noteForSoldWork(editor.surveyNote, editor.customersWords) : '',
      depot: rights.sendsToDepot
        ? { request: editor.depotRequest, sentBy: currentActorName(person, business), newId }
        : null,
    });
    // The write isn't awaited, so the page can close without a connection. The reason is handed
    // over now, for a refusal that comes when the editor is gone.
    trackPendingWrite(writes, 'Randevu', lateRefusal());
    const saved = savedAppointmentText(visit, before, { person, business });
    const { unsentMaterial } = editor;
    // The pattern gives the first sentence exactly one full stop, whether or not it had one. The
    // second names the material that the depot's list leaves out.
    showSnackMessage(unsentMaterial ? `${saved.replace(/\.?$/, '.')} ${unsentMaterial}` : saved);
  }

  /** Why the server may refuse it when this phone had no connection. */
  function lateRefusal(): string | undefined {
    // A changed visit can fail on its own state, a new one only on the quote or survey behind it.
    // With neither behind it there is no reason to name.
    if (!isNew)
      return `bu arada iptal edilmiş, başlanmış, tamamlanmış ya da malzemesi hazırlanmış ${customerWasTold}`;
    return quote || sourceVisit
      ? `bu işe bu arada gün verilmiş ya da teklifi kapanmış ${customerWasTold}`
      : undefined;
  }

  /** False when it wasn't saved: the page then stays as it is. */
  async function saveSalesAppointment(visit: AppointmentRecord, quoteId: string): Promise<boolean> {
    // After a failure the form and the id stay, so another try sends the same randevuId and not a
    // second appointment.
    try {
      const request = salesAppointmentPayload(visit, quoteId, form.promisedHours);
      const answer = await callFunction('satisRandevuVer', request);
      showSnackMessage(salesAppointmentConfirmation(visit, answer));
      return true;
    } catch (error) {
      console.error('Satış randevusu verilemedi: ', error);
      showSnackMessage(callableErrorText(error));
      return false;
    }
  }

  // The button may be pressed before devices and notes are read. The save function is therefore
  // taken from onceRead after its wait, not called directly from this render.
  const onceRead = useOnceRead(saveAppointmentEditor, editor.isReadyToSave);
  return async (sendMessage: boolean) => (await onceRead())(sendMessage);
}
