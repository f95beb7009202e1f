/*
 * Builds whole service forms and reads the text back from the finished PDF, so layout, wording and
 * page breaks are checked together. The records go through the models' own read functions, which
 * fill in whatever a test leaves out. Each test states only the fields it is about and passes them
 * through the shared helpers; the clock is a fixed moment, so that printed dates can be compared
 * word for word.
 */
import { expect, test } from 'vitest';
import { buildServiceFormPdf, type FormPhoto, type ServiceForm } from '#/field/formpdf/buildServiceFormPdf';
import { serviceFormCustomerBlock } from '#/field/formpdf/serviceFormTexts';
import { appointment } from '#/model/appointment';
import { customer } from '#/model/customer';
import { device } from '#/model/device';
import { job } from '#/model/job';
import { jobOfVisit } from '#/model/jobOfVisit';
import { user } from '#/model/user';
import { fromBase64 } from '#/platform/base64';
import { readPages } from '#e2e/documents/readPages';

/**
 * Printed as 12:00 in the expectations below, three hours ahead of UTC.
 */
const now = new Date('2026-12-28T09:00:00Z');
/**
 * Has the toDate method that the models expect of a stored time.
 */
const stored = { toDate: () => now };
const business = user.read('u', { firmaAdi: 'Poyraz Klima', firmaTel: '5321234567', fiyatKdv: 'dahil' }, now);
/**
 * A finished job with maintenance done and six months of warranty; the given fields replace these
 * defaults.
 */
const done = (fields: object) =>
  job.read('j', { musteriAd: 'ece öz', islemler: ['Bakım'], garantiAy: 6, ...fields }, now);
const verificationLink = 'https://ortafel.example/d/0123456789abcdef01234567';

/**
 * Gives a list of lines for each page, with neighbouring cells joined by " | ". The form is spread
 * last, so a test can replace any default, even the business. Without a customer the form falls
 * back on the block made from the job.
 */
const printed = async (form: Partial<ServiceForm> & Pick<ServiceForm, 'job'>) =>
  readPages(
    await buildServiceFormPdf({
      formNo: 42,
      business,
      customer: undefined,
      customerOnRecord: serviceFormCustomerBlock(form.job),
      verificationLink,
      ...form,
    }),
  );

// The sums follow from the input: 0.5 kg at 300 TL is 150, with 1,500 for labour 1,650, less the
// 1,000 received leaves 650. The three overlapping work names must shrink to the longest one.
test('the customer reads what was done, what he owes, how long it is covered, and where to check it', async () => {
  const [lines] = await printed({
    job: done({
      ariza: 'Ses yapıyor',
      islemler: ['Bakım', 'bakım', 'Bakım ve temizlik'],
      malzemeler: [{ ad: 'R32 gaz', miktar: 0.5, birim: 'kg', birimFiyat: 300 }],
      iscilik: 1500,
      odenen: 1000,
      imza: 'x',
      imzaAd: 'Can Öz',
      imzaTarihi: stored,
    }),
    customer: customer.read('m', { ad: 'ece öz', tel: '5331112233', adres: 'Moda 5' }, now),
    device: device.read('d', { marka: 'Baymak', tur: 'Kombi', seriNo: 'B1', bakimAy: 12 }, now),
  });
  // Only the presence of these lines is checked: their order isn't, and other lines may stand
  // between them.
  expect(lines).toEqual(
    expect.arrayContaining([
      'Tarih: 28.12.2026',
      'Sayfa 1/1',
      'Ece ÖZ | Baymak kombi',
      'Moda 5 | Seri no B1',
      'Arıza / şikâyet: Ses yapıyor',
      'Yapılan işlem: Bakım ve temizlik',
      'R32 gaz | 500 gr | 300 TL/kg | 150 TL',
      'İşçilik | 1.500 TL',
      'Toplam | 1.650 TL',
      'Alınan | 1.000 TL',
      'Kalan | 650 TL',
      'Fiyatlara KDV dahildir.',
      '6 ay garanti (28.06.2027 tarihine kadar).',
      'Sonraki bakım: 28.12.2027',
      'Can Öz',
      'İmza · 28.12.2026 12:00 | İmza',
      "QR'ı okutun: form no, tarih, tutar ve imza zamanı servisin kaydıyla karşılaştırılır.",
    ]),
  );
});

// The same visit is printed with two jobs. The first has a price but no signature, so the visit's
// signature appears with the remark about the amount; the second has its own, which must displace
// the visit's name and the remark.
test('the form with the price has what was measured on the visit, and who signed there, until he signs for it', async () => {
  const visit = appointment.read(
    'r',
    {
      kontrolListesi: { ad: 'Kombi bakımı', maddeler: [] },
      kontrolSonuclari: [{ baslik: 'Basınç', tur: 'olcum', birim: 'bar', deger: '1,5' }],
      musteriImza: 'x',
      musteriImzaAd: 'Kaan Akın',
      musteriImzaTarihi: stored,
    },
    now,
  );
  const text = async (fields: object) => (await printed({ job: done(fields), visit })).flat().join('\n');
  const unsigned = await text({ iscilik: 4450 });
  expect(unsigned).toContain('\nBasınç | 1,5 bar\n');
  expect(unsigned).toMatch(/Kaan Akın\nİmza 28\.12\.2026 12:00 · tutar sonra yazıldı \| İmza/);
  const signed = await text({ imza: 'y', imzaAd: 'Ece Öz', imzaTarihi: stored });
  expect(signed).toContain('Ece Öz\nİmza · 28.12.2026 12:00 | İmza');
  expect(signed).not.toMatch(/Kaan|sonra yazıldı/);
});

test('photos say whether they are from before the work only where there are some of both', async () => {
  const dot =
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR4nGNgYGD4DwABBAEAX+XDSwAAAABJRU5ErkJggg==';
  // Every photo has the same bytes, so the labels can differ only by kind. It also checks that the
  // photo section is there; otherwise an empty list of labels would prove nothing.
  const labelsOf = async (...kinds: FormPhoto['tur'][]) => {
    const photos = kinds.map((tur) => ({ bytes: fromBase64(dot), tur }));
    const lines = (await printed({ job: done({}), photos })).flat();
    // Its letters stand apart.
    expect(lines.map((line) => line.replaceAll(' ', ''))).toContain('FOTOĞRAFLAR');
    return lines.filter((line) => /^(Önce|Sonra)( |$)/.test(line));
  };
  // The photo from before the work moves to the front although it was given second. Two photos
  // share a row, so the third stands alone with its label.
  expect(await labelsOf('sonra', 'once', 'sonra')).toEqual(['Önce | Sonra', 'Sonra']);
  expect(await labelsOf('sonra', 'sonra')).toEqual([]);
});

test('signatures never stand alone on the last page', async () => {
  // Tries 12, 15, 18 and 21 parts, so that the page ends at a different place in the content each
  // time.
  for (let count = 12; count < 24; count += 3) {
    const malzemeler = Array.from({ length: count }, (_, index) => ({
      ad: `Parça ${index}`,
      birimFiyat: 10,
    }));
    const lastPage = (await printed({ job: done({ malzemeler }) })).at(-1)!.join('\n');
    // The repair rules and both empty signature labels must be found on the same last page.
    expect(lastPage, `${count} parts`).toMatch(/md\. 10 ve 13[\s\S]+\nİmza \| İmza/);
  }
});

test('the form of a visit tells the work and the goods, never money', async () => {
  const visit = (fields: object) =>
    appointment.read(
      'r',
      { musteriAd: 'ece öz', musteriTel: '5331112233', aciklama: 'Klima bakımı', ...fields },
      now,
    );
  // The second item has a quantity of 0 and must not reach the form.
  const planned = {
    malzemeListesi: [
      { ad: 'Filtre', miktar: 2, birim: 'adet' },
      { ad: 'Gaz', miktar: 0 },
    ],
  };
  // Goes the way of a visit not yet booked: the visit is turned into a job first, and the customer
  // is known only from what the visit holds.
  const textOf = async (one: ReturnType<typeof visit>) => {
    const onRecord = serviceFormCustomerBlock(jobOfVisit(one, 42), one);
    const form = { job: jobOfVisit(one, 42), customerOnRecord: onRecord, withoutPrices: true };
    return (await printed(form)).flat().join('\n');
  };
  const text = await textOf(visit(planned));
  expect(text).toContain('Ece ÖZ');
  expect(text).toContain('Yapılan işlem: Klima bakımı');
  expect(text).toContain('Filtre | 2 adet');
  // Rules out each trace of money, and also the item with quantity 0.
  expect(text).not.toMatch(/ TL|Toplam|KDV|garanti \(|tutar|Gaz/);
  // The technician wrote that he used nothing of it.
  expect(await textOf(visit({ ...planned, kullanilan: [] }))).toContain('Malzeme yazılmadı');
});

test('a cancelled job says so on every page and asks for nothing, however much there is to say', async () => {
  // The long address, the long reason and 40 parts force several pages and a tall header.
  const pages = await printed({
    business: { ...business, firmaAdres: 'Organize Sanayi Bölgesi 14. Cadde '.repeat(5) },
    job: done({
      iptal: true,
      iptalSebep: 'Müşteri vazgeçti '.repeat(12).trim(),
      iptalEden: 'Elif',
      iptalTarihi: stored,
      odenen: 300,
      malzemeler: Array.from({ length: 40 }, (_, index) => ({ ad: `Parça ${index + 1}`, birimFiyat: 10 })),
    }),
  });
  // With a single page the loop below couldn't show that the stamp is repeated.
  expect(pages.length).toBeGreaterThan(1);
  for (const [index, lines] of pages.entries()) {
    const text = lines.join('\n');
    expect(text).toMatch(/İPTAL EDİLDİ · Müşteri vazgeçti[\s\S]+ · Elif · 28\.12\.2026/);
    expect(text).toContain(`Sayfa ${index + 1}/${pages.length}`);
    expect(text).toContain('Bu belge fatura yerine geçmez.');
  }
  // Money already received is still named, but no total, balance or warranty.
  const whole = pages.flat().join('\n');
  expect(whole).toContain('Bu iş iptal edildi; ücret istenmez.\nAlınan: 300 TL');
  expect(whole).not.toMatch(/Toplam|Kalan|garanti \(/);
});
