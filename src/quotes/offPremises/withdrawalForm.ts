import type { Content } from 'pdfmake/interfaces';
import { type OffPremisesSale, orDots, sellerOf, writingLine } from '#/quotes/offPremises/parts';

const questions = [
  'Sözleşme tarihi:',
  'Mal veya hizmetin teslim veya ifa tarihi:',
  'Cayma hakkına konu mal veya hizmet:',
  'Tüketicinin adı soyadı:',
  'Tüketicinin adresi:',
  'Tüketicinin imzası (sadece kağıt üzerinde gönderilmesi halinde):',
  'Tarih:',
];

/** A page of its own: the consumer keeps it, and sends it when he changes his mind. */
export function withdrawalForm({ business }: OffPremisesSale): Content[] {
  const seller = sellerOf(business);
  return [
    { text: 'ÖRNEK CAYMA FORMU', bold: true, fontSize: 16, alignment: 'center' },
    {
      text: '(Bu form, sadece sözleşmeden cayma hakkı kullanılmak istendiğinde doldurup gönderilecektir.)',
      alignment: 'center',
      margin: [0, 6, 0, 18],
    },
    { text: 'Kime:', bold: true },
    seller.name,
    seller.address || `Adres: ${orDots('')}`,
    `Kısa mesaj telefonu: ${orDots(seller.phone)}`,
    `E-posta: ${orDots(seller.email)}`,
    {
      text: 'Bu formla aşağıdaki malların satışına veya hizmetlerin sunulmasına ilişkin sözleşmeden cayma hakkımı kullandığımı beyan ederim.',
      margin: [0, 16, 0, 10],
    },
    ...questions.map(
      (question): Content => ({
        stack: [question, writingLine()],
        margin: [0, 14, 0, 0],
      }),
    ),
  ];
}
