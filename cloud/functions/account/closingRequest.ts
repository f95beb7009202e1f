import { startOfDay } from '#/kit/text/calendar';
import { currentActorName } from '#/model/rights';
import { isEmployeeUser } from '#/model/user';
import { callable } from '#cloud/functions/callable';
import type { Message } from '#cloud/functions/cloud';

/** Employees ask their employer to close the sign-in, everybody else the support line. */
export const closingRequest = callable({
  name: 'hesapKapatmaIstegi',
  seconds: 60,
  arguments: {},
  may: () => true,
  async run({ caller: { uid, person, business }, cloud }) {
    const name = currentActorName(person, business);
    // However often he asks, it is one message a day.
    const once = `kapatma_${uid}_${startOfDay(cloud.now).getTime()}`;
    const message: Message = isEmployeeUser(person)
      ? {
          uid: business.id,
          title: 'Çalışandan hesap kapatma isteği',
          body: `${name} girişinin kapatılmasını istiyor.`,
          hedef: 'ekip',
        }
      : {
          uid: '',
          title: 'Hesap kapatma isteği',
          body: `${name} (${person.kullaniciAdi}) hesabının kapatılmasını istiyor.`,
          hedef: '',
        };
    const tel = cloud.settings.supportPhone;
    return { messages: [{ ...message, once }], answer: tel ? { tel } : undefined };
  },
});
