/** Duties an employee can have, in the order in which they are offered. */
export const departments = [
  // Nobody is given this one any more. Of all that it promises, older employees who have it may still pay staff.
  {
    key: 'patron',
    label: 'Patron',
    description: 'Her şeyi görür: işler, teklifler, kasa, raporlar. İşletmenin sahibidir.',
  },
  {
    key: 'mudur',
    label: 'Müdür',
    description:
      'Teklifleri tutarıyla görür, onaylar, indirim yapar, randevu verir, ödeme alır. Kasa görünmez; alış fiyatını ve kârı sen izin verirsen görür.',
  },
  {
    key: 'satis',
    label: 'Satış',
    description:
      'Yalnız kendi müşterilerini ve tekliflerini görür; teklif hazırlar, onaya gönderir, ödeme alır. Randevuyu patron, planlama / ofis, müdür ya da mühendis verir; patron izin verirse müşterinin onayladığı teklifinden kendisi de verir. Kasa, alış fiyatı ve kâr görünmez.',
  },
  {
    key: 'muhendis',
    label: 'Mühendis',
    description:
      'Bütün işleri ve takvimi görür. İş planı, usta ataması ve son kontrol onda. Kasa ve kâr görünmez.',
  },
  {
    key: 'ofis',
    label: 'Planlama / ofis',
    description:
      'Arıza kaydı açar, keşif ve randevu verir, ustayı atar, standart teklif yazar (onaya gider), tahsilat alır. Kasa, alış fiyatı, kâr ve maaş görünmez.',
  },
  {
    key: 'usta',
    label: 'Teknik servis',
    description:
      'Yalnız kendine atanan işleri ve randevuları görür. Fiyat, ödeme ve başka ustanın işi görünmez.',
  },
  {
    key: 'depo',
    label: 'Depo',
    description:
      'Malı teslim alır ve teslim eder, stoğu tutar; yeni ürün kartı açar, fiyatını muhasebe girer. Fiyat, müşteriler ve kasa görünmez.',
  },
  {
    key: 'muhasebe',
    label: 'Muhasebe',
    description:
      'Kasa, tahsilat, alacaklar, giderler ve maaşlar onda; alış faturasını girer, stok fiyatını yazıp kartı onaylar. İş planı görünmez.',
  },
] as const;
export type Department = (typeof departments)[number]['key'];

export const departmentLabel = (key: string) => departments.find((one) => one.key === key)?.label ?? key;
export const departmentsText = (keys: readonly string[]) =>
  keys.length ? keys.map(departmentLabel).join(' · ') : 'Departman yok';
