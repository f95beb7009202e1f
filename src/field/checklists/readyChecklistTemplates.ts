import type { ChecklistItem } from '#/model/checklist';

const check = (baslik: string, zorunlu = true): ChecklistItem => ({
  baslik,
  tur: 'onay',
  birim: '',
  zorunlu,
});
const measure = (baslik: string, birim: string, zorunlu = true): ChecklistItem => ({
  baslik,
  tur: 'olcum',
  birim,
  zorunlu,
});
const note = (baslik: string): ChecklistItem => ({ baslik, tur: 'not', birim: '', zorunlu: true });

export interface ChecklistTemplate {
  ad: string;
  maddeler: readonly ChecklistItem[];
}

/** To begin with, by trade. */
export const readyChecklistTemplates: readonly ChecklistTemplate[] = [
  {
    ad: 'Kombi yıllık bakımı',
    maddeler: [
      check('Gaz kaçağı kontrolü yapıldı'),
      measure('Baca gazı CO değeri', 'ppm'),
      measure('Baca gazı sıcaklığı', '°C', false),
      measure('Tesisat su basıncı', 'bar'),
      check('Brülör ve eşanjör temizlendi'),
      check('Genleşme tankı basıncı kontrol edildi', false),
    ],
  },
  {
    ad: 'Klima bakımı',
    maddeler: [
      check('Filtreler temizlendi'),
      check('İç ve dış ünite temizlendi'),
      measure('Gaz basıncı', 'psi'),
      measure('Üfleme sıcaklığı', '°C', false),
      check('Drenaj hattı kontrol edildi'),
    ],
  },
  {
    ad: 'Elektrik tesisatı kontrolü',
    maddeler: [
      measure('Topraklama direnci', 'Ω'),
      check('Kaçak akım rölesi test edildi'),
      measure('İzolasyon direnci', 'MΩ', false),
      check('Pano bağlantıları sıkıldı'),
    ],
  },
  {
    ad: 'Asansör aylık bakımı',
    maddeler: [
      check('Kat kapı kilitleri çalışıyor'),
      check('Fren ve regülatör kontrol edildi'),
      check('Halatlar kontrol edildi'),
      check('Acil alarm ve iletişim çalışıyor'),
      check('Kabin aydınlatması çalışıyor', false),
    ],
  },
  {
    ad: 'Yangın tüpü kontrolü',
    maddeler: [
      check('Basınç göstergesi yeşil bölgede'),
      check('Pim ve mühür yerinde'),
      check('Hortum ve nozul sağlam'),
      note('Son dolum tarihi'),
    ],
  },
  {
    ad: 'Kamera sistemi bakımı',
    maddeler: [
      check('Bütün kameralardan görüntü geliyor'),
      check('Kayıt ve geri izleme denendi'),
      measure('Disk doluluk', '%', false),
      check('Lensler temizlendi', false),
    ],
  },
  {
    ad: 'Su arıtma bakımı',
    maddeler: [
      check('Filtreler değiştirildi'),
      measure('Çıkış suyu TDS', 'ppm'),
      check('Kaçak kontrolü yapıldı'),
    ],
  },
  {
    ad: 'Jeneratör bakımı',
    maddeler: [
      check('Yağ ve filtre kontrol edildi'),
      measure('Akü voltajı', 'V'),
      check('Yük testi yapıldı'),
      measure('Çalışma saati', 'saat', false),
    ],
  },
];
