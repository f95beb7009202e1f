import type { Content } from 'pdfmake/interfaces';
import { pdfBusinessLogo } from '#/kit/pdf/pdfBusinessLogo';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { pdfRule } from '#/kit/pdf/pdfRule';
import { pdfCompanyDocumentsLine, pdfTaxLine } from '#/kit/pdf/pdfTexts';
import { formatIbanGroups } from '#/kit/text/iban';
import { formatPhoneTr } from '#/kit/text/phones';
import { isNotBlank } from '#/kit/text/phrases';
import { quoteNumberLabel } from '#/model/quote';
import { serviceTypeLabel } from '#/model/serviceFormTexts';
import type { UserRecord } from '#/model/user';
import { itemsTable } from '#/quotes/offPremises/itemsTable';
import { beige, type OffPremisesSale, orDots, sellerOf, writingLine } from '#/quotes/offPremises/parts';
import { quoteCustomerName } from '#/quotes/pdf/quotePdfTexts';

export function contractBody(sale: OffPremisesSale): Content[] {
  const { quote, business, customer } = sale;
  const seller = sellerOf(business);
  const customerName = quoteCustomerName(quote, customer);
  return [
    contractHead(sale),
    {
      text: 'İŞ YERİ DIŞINDA KURULAN SATIŞ SÖZLEŞMESİ',
      bold: true,
      fontSize: 15,
      color: pdfColors.gold,
      margin: [0, 10, 0, 8],
    },
    framed(
      'Bu sözleşmenin kurulduğu veya malın teslim alındığı tarihten itibaren on dört gün içinde herhangi bir gerekçe göstermeksizin ve cezai şart ödemeksizin sözleşmeden cayma hakkına sahipsiniz. Cayma süresi içinde mal veya hizmet karşılığında herhangi bir isim altında ödeme yapmanız veya borç altına sokan herhangi bir belge vermeniz istenemez. Satıcı, cayma bildiriminin kendisine ulaştığı tarihten itibaren en geç on dört gün içinde malı geri almayı taahhüt eder.',
    ),
    section('Satıcı', [
      labelled('Adı / unvanı', seller.name),
      labelled('MERSİS no (varsa)', ''),
      labelled('Açık adres', seller.address),
      labelled('Telefon (kısa mesaj)', seller.phone),
      labelled('E-posta', seller.email),
    ]),
    section('Tüketici', [
      labelled('Adı soyadı', customerName),
      labelled('Açık adres', customer?.adres ?? ''),
      labelled('Telefon', formatPhoneTr(customer?.tel ?? '')),
    ]),
    section(
      'Mal ve hizmet',
      isNotBlank(quote.aciklama) ? [{ text: quote.aciklama.trim(), margin: [0, 0, 0, 4] }] : [],
    ),
    itemsTable(sale),
    section('Sözleşme ve teslim', [
      labelled('Kurulduğu il / ilçe', ''),
      labelled('Kurulduğu tarih', ''),
      labelled('Teslim / kurulum tarihi', ''),
    ]),
    section('Ödeme', [paymentText(business)]),
    section('Cayma hakkının kullanılması', [
      'Cayma hakkı, süresi içinde yukarıdaki satıcı adresine, kısa mesaj telefonuna ya da e-posta adresine yazılı olarak (ekteki cayma formuyla ya da açık bir beyanla) bildirilerek kullanılır; sözlü bildirim yeterli değildir. Cayma süresi malın teslim alındığı gün başlar; mal teslim alınmadan da cayma hakkı kullanılabilir.',
    ]),
    section('Uyuşmazlık', [
      'Uyuşmazlıklarda, ilan edilen parasal sınırlar içinde tüketici hakem heyetine; sınırı aşan uyuşmazlıklarda arabulucuya başvurulduktan sonra tüketici mahkemesine başvurulabilir.',
    ]),
    section('Tüketicinin el yazısıyla yazacağı bölüm', [
      {
        text: 'Tüketici aşağıya sözleşme tarihini ve şu ifadeyi kendi el yazısıyla yazar: "On dört gün içinde cayma hakkımın olduğu ve bu hakkı sözlü olarak kullanamayacağım konusunda bilgilendirildim. Sözleşmenin bir örneğini ve örnek cayma formunu elden teslim aldım."',
        color: pdfColors.grey,
        margin: [0, 0, 0, 4],
      },
      ...Array.from({ length: 6 }, writingLine),
    ]),
    {
      unbreakable: true,
      stack: [
        {
          columns: [signatureBox('TÜKETİCİ', customerName), signatureBox('SATICI', seller.name)],
          columnGap: 28,
          margin: [0, 18, 0, 14],
        },
        {
          text: 'İki nüsha düzenlenir; bir nüsha ve örnek cayma formu tüketiciye elden verilir. Satıcı belgeleri üç yıl saklar.',
          color: pdfColors.grey,
        },
      ],
    },
  ];
}

const contractHead = ({ quote, business }: OffPremisesSale): Content => ({
  columns: [
    ...(business.logo ? [pdfBusinessLogo(business, 48)] : []),
    {
      width: '*',
      stack: [
        { text: sellerOf(business).name, bold: true, fontSize: 15 },
        { text: serviceTypeLabel(business), color: pdfColors.gold },
        ...pdfCompanyDocumentsLine(business, 12),
        ...pdfTaxLine(business, 12),
      ],
    },
    { width: 'auto', text: `Sözleşme (Teklif ${quoteNumberLabel(quote)})`, noWrap: true },
  ],
  columnGap: 12,
});

const framed = (text: string): Content => ({
  table: { widths: ['*'], body: [[{ text, bold: true, fontSize: 16 }]] },
  layout: {
    hLineWidth: () => 1.2,
    vLineWidth: () => 1.2,
    hLineColor: pdfColors.gold,
    vLineColor: pdfColors.gold,
    paddingLeft: () => 10,
    paddingRight: () => 10,
    paddingTop: () => 10,
    paddingBottom: () => 10,
  },
});

const section = (heading: string, content: Content[]): Content => ({
  unbreakable: true,
  stack: [{ text: heading, bold: true, color: pdfColors.gold, margin: [0, 12, 0, 4] }, ...content],
});

const labelled = (label: string, value: string): Content => ({
  columns: [
    { width: 150, text: label, color: pdfColors.grey },
    { width: '*', text: orDots(value) },
  ],
  margin: [0, 2],
});

function paymentText({ iban }: UserRecord): string {
  const account = isNotBlank(iban) ? ` Havale için IBAN: ${formatIbanGroups(iban)}` : '';
  return `Cayma süresi içinde hiçbir ad altında ödeme istenmez ve borç doğuran belge alınmaz. Bedel, cayma süresi bittikten sonra ödenir.${account}`;
}

const signatureBox = (caption: string, name: string) => ({
  width: '*',
  stack: [
    { text: caption, color: pdfColors.grey, margin: [0, 0, 0, 2] },
    // Room for two lines, so that both signatures stand level.
    { table: { heights: 32, widths: ['*'], body: [[{ text: name, maxHeight: 30 }]] }, layout: 'noBorders' },
    { stack: [pdfRule(0.8, beige)], margin: [0, 30, 0, 0] },
    { text: 'İmza', color: pdfColors.grey },
  ] as Content[],
});
