import { callFunction } from '#/data/cloudFunctions';
import { describeFailedStep } from '#/data/errorTexts';
import type { DataRepository } from '#/data/repository';
import { askReason } from '#/kit/dialogs/askReason';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import { formatLira } from '#/kit/text/money';
import type { StaffMovementRecord } from '#/model/staffMovement';

/** The member agrees that cash he holds counts as paid to him, or doesn't. The server books it. */
export async function answerOffsetRequest(
  repository: DataRepository,
  { id, tutar }: StaffMovementRecord,
  accepts: boolean,
): Promise<void> {
  const not = accepts ? await agree(tutar) : await refuse();
  if (not === undefined) return;
  const karar = accepts ? 'onay' : 'red';
  const request = { sahipUid: repository.businessId, hareketId: id, karar, not } as const;
  try {
    await whileBusy('Gönderiliyor…', callFunction('cariMahsup', request, { seconds: 30 }));
    showSnackMessage(accepts ? 'Onaylandı; alacağından düşüldü.' : 'Bildirildi.');
  } catch (error) {
    console.error('Mahsup yanıtı gönderilemedi: ', error);
    showSnackMessage(describeFailedStep(error, 'Gönderilemedi'));
  }
}

async function agree(amount: number): Promise<string | undefined> {
  const agreed = await confirmAction({
    title: 'Alacağından düşülsün mü?',
    text: `Üzerindeki ${formatLira(amount)} nakit kasaya teslim edilmiş sayılır; alacağın ${formatLira(amount)} azalır.`,
    yes: 'Onaylıyorum',
    destructive: false,
  });
  return agreed ? '' : undefined;
}

const refuse = async () =>
  (
    await askReason({
      title: 'Onaylamıyorum',
      label: 'Not',
      isOptional: true,
      maxLength: 300,
      yes: 'Gönder',
    })
  )?.reason;
