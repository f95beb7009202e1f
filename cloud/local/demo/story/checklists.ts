import type { Checklist, ChecklistItem } from '#/model/checklist';

const tick = (baslik: string, zorunlu = true): ChecklistItem => ({ baslik, tur: 'onay', birim: '', zorunlu });
const measure = (baslik: string, birim: string): ChecklistItem => ({
  baslik,
  tur: 'olcum',
  birim,
  zorunlu: true,
});
const remark: ChecklistItem = { baslik: 'Not', tur: 'not', birim: '', zorunlu: false };

export const checklists: { [id: string]: Checklist } = {
  klimaBakimi: {
    id: 'klimaBakimi',
    ad: 'Klima bakımı',
    maddeler: [
      tick('Filtreler yıkandı'),
      tick('Drenaj hattı açık'),
      tick('Dış ünite temizlendi', false),
      measure('Üfleme sıcaklığı', '°C'),
      remark,
    ],
  },
  kombiBakimi: {
    id: 'kombiBakimi',
    ad: 'Kombi yıllık bakımı',
    maddeler: [
      tick('Brülör ve eşanjör temizlendi'),
      tick('Gaz kaçağı kontrolü yapıldı'),
      tick('Baca bağlantısı sağlam'),
      measure('Tesisat basıncı', 'bar'),
      remark,
    ],
  },
  klimaMontaji: {
    id: 'klimaMontaji',
    ad: 'Klima montajı',
    maddeler: [
      tick('Vakum alındı'),
      tick('Kaçak testi yapıldı'),
      measure('Çalışma basıncı', 'bar'),
      tick('Müşteriye kullanım anlatıldı'),
    ],
  },
};
