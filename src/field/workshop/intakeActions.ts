import { asItStands } from '#/data/asItStands';
import { workshopIntakeAsOfNow } from '#/data/customerQueries';
import type { DataRepository } from '#/data/repository';
import { deliverySlipPage, deviceReturnPage } from '#/field/pages';
import { IntakeDetailsSheet } from '#/field/workshop/IntakeDetailsSheet';
import { deviceSummary, intakeReadyMessage } from '#/field/workshop/intakeTexts';
import { markIntakeReady } from '#/field/workshop/saveIntakeRecord';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { callPhone, openWhatsAppChat } from '#/kit/outside/outside';
import { openDialog, pushScreen } from '#/kit/pages/pageStack';
import { intakeIsOver, type WorkshopIntake, workshopReceiptNumber } from '#/model/workshopIntake';

/** A device in the workshop, and what is chosen for it. */
export async function showIntake(repository: DataRepository, intake: WorkshopIntake): Promise<unknown> {
  switch (await openDialog(IntakeDetailsSheet, { intake })) {
    case 'belge':
      return pushScreen(deliverySlipPage, { intake });
    case 'ara':
      return callPhone(intake.musteriTel);
    case 'hazir':
      return markIntakeReadyAndNotify(repository, intake);
    case 'mesaj':
      return (await stillHere(repository, intake)) && messageCustomerAboutIntake(repository, intake);
    case 'iade':
      return pushScreen(deviceReturnPage, { intake });
    default:
      return undefined;
  }
}

const stillHere = (repository: DataRepository, { id }: WorkshopIntake) =>
  asItStands(workshopIntakeAsOfNow(repository, id), intakeIsOver);

async function markIntakeReadyAndNotify(repository: DataRepository, intake: WorkshopIntake): Promise<void> {
  const { musteriAd, musteriTel } = intake;
  const message = musteriTel ? "; WhatsApp'ta müşteriye hazır mesajı açılır" : '';
  const sure = await confirmAction({
    title: 'Cihaz hazır mı?',
    text: `${musteriAd} · ${deviceSummary(intake)} teslime hazır olarak işaretlenecek${message}.`,
    yes: 'Hazır',
    destructive: false,
  });
  if (!sure || !(await stillHere(repository, intake))) return;
  markIntakeReady(repository, intake);
  showSnackMessage('Cihaz hazır olarak işaretlendi.');
  await messageCustomerAboutIntake(repository, intake);
}

async function messageCustomerAboutIntake(repository: DataRepository, intake: WorkshopIntake) {
  if (intake.musteriTel) {
    await openWhatsAppChat(intake.musteriTel, intakeReadyMessage(intake, repository.business));
  } else {
    showSnackMessage(`Müşterinin telefonu yok; ararken belge no: ${workshopReceiptNumber(intake)}.`);
  }
}
