import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { formatPhoneTr } from '#/kit/text/phones';
import type { CustomerRecord } from '#/model/customer';
import { copyText } from '#/platform/clipboard';

export async function copyCustomerPhone({ tel }: Pick<CustomerRecord, 'tel'>): Promise<void> {
  const phone = formatPhoneTr(tel);
  if (await copyText(phone)) showSnackMessage(`Numara kopyalandı: ${phone}`);
}
