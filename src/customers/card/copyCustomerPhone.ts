import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { formatPhoneTr } from '#/kit/text/phones';
import type { CustomerRecord } from '#/model/customer';
import { copyToClipboard } from '#/platform/clipboard';

export async function copyCustomerPhone({ tel }: Pick<CustomerRecord, 'tel'>): Promise<void> {
  const phone = formatPhoneTr(tel);
  if (await copyToClipboard(phone)) showSnackMessage(`Numara kopyalandı: ${phone}`);
}
