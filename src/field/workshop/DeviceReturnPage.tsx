import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { asItStands } from '#/data/asItStands';
import { workshopIntakeAsOfNow } from '#/data/customerQueries';
import { deliverySlipPage } from '#/field/pages';
import { deviceSummary } from '#/field/workshop/intakeTexts';
import { markIntakeReturned } from '#/field/workshop/saveIntakeRecord';
import { ActionButton } from '#/kit/controls/ActionButton';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { TopBar } from '#/kit/frames/TopBar';
import { replaceScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { SignatureField } from '#/kit/signature/SignatureField';
import { isSigned, type Strokes } from '#/kit/signature/strokes';
import { strokesToPng } from '#/kit/signature/strokesToPng';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { Note } from '#/kit/views/Note';
import { contractSellerName } from '#/model/contractText';
import { intakeIsOver, type WorkshopIntake, workshopReceiptNumber } from '#/model/workshopIntake';
import { toBase64 } from '#/platform/base64';
import styles from './DeviceReturnPage.module.css';

/** Stands in the record, which has to stay small enough to be stored. */
const longestImage = 120_000;

/** The customer has his device back and signs for it, here or on the printed document. */
export function DeviceReturnPage({ intake }: { intake: WorkshopIntake }) {
  const { repository } = useAppState();
  const business = useBusiness();
  const giver = contractSellerName(useCurrentUser(), business);
  const { isOpen } = usePage();
  const [receiver, setReceiver] = useState(intake.teslimEden || intake.musteriAd);
  const [strokes, setStrokes] = useState<Strokes>([]);

  async function signAndReturn() {
    if (!receiver.trim()) return showSnackMessage('Cihazı teslim alanın adını yaz.');
    if (!isSigned(strokes)) return showSnackMessage('Müşteri imzayı kutunun içine atsın.');
    const png = await strokesToPng(strokes);
    if (!isOpen()) return;
    const image = png ? toBase64(png) : '';
    if (!image || image.length > longestImage) {
      return showSnackMessage('İmza kaydedilemedi; temizleyip yeniden attır.');
    }
    await completeDeviceReturn(image, 'Cihaz geri verildi; imza belgeye basıldı.');
  }

  function returnWithPaper() {
    if (!receiver.trim()) return showSnackMessage('Cihazı teslim alanın adını yaz.');
    return completeDeviceReturn('', 'Cihaz geri verildi; belgeyi yazdırıp imzalat.');
  }

  async function completeDeviceReturn(iadeImza: string, message: string) {
    const latest = await asItStands(workshopIntakeAsOfNow(repository, intake.id), intakeIsOver);
    if (!latest || !isOpen()) return;
    const signature = { iadeImza, iadeAlan: receiver.trim(), iadeEden: giver.trim() };
    markIntakeReturned(repository, intake, signature);
    showSnackMessage(message);
    const returned: WorkshopIntake = { ...intake, ...signature, durum: 'iade', iadeTarihi: new Date() };
    replaceScreen(deliverySlipPage, { intake: returned });
  }

  return (
    <>
      <TopBar title="Cihazı geri ver" />
      <SignatureField
        strokes={strokes}
        onChange={setStrokes}
        hint="Buraya imza atın"
        saveLabel="İmzayla teslim et"
        onSave={signAndReturn}
        otherWay={<ActionButton onClick={returnWithPaper}>İmzayı kâğıtta al</ActionButton>}
      >
        <p className={styles.summary}>
          {joinNonBlankWithDot([workshopReceiptNumber(intake), intake.musteriAd, deviceSummary(intake)])}
        </p>
        <Note>Müşteri cihazı teslim aldığını imzalar; imza teslim belgesine basılır.</Note>
        <TextField
          label="Teslim alan"
          value={receiver}
          onChange={({ target }) => setReceiver(target.value)}
          slotProps={{ htmlInput: { autoCapitalize: 'words', autoComplete: 'off' } }}
        />
      </SignatureField>
    </>
  );
}
