import type { Department } from '#/model/departments';

/** Technicians see only their own jobs, so theirs is the one duty that goes with no other. */
export function toggleDepartment(chosen: readonly string[], department: Department): string[] {
  if (chosen.includes(department)) return chosen.filter((key) => key !== department);
  return department === 'usta' ? ['usta'] : [...chosen.filter((key) => key !== 'usta'), department];
}

const combinations: { duties: [Department, Department]; note: string }[] = [
  {
    duties: ['mudur', 'satis'],
    note: 'Müdür ve satış: kendi hazırladığı teklifi onaylayamaz, onay sana gelir.',
  },
  {
    duties: ['depo', 'muhasebe'],
    note: 'Depo ve muhasebe: hem stoğu sayar hem fiyatı yazar; sayım farklarını sen gözden geçir.',
  },
  {
    duties: ['satis', 'muhasebe'],
    note: 'Satış ve muhasebe: hem satar hem kasayı ve ödemeleri tutar; tahsilatları sen gözden geçir.',
  },
];

/**
 * What the owner has to know before he confirms: why the other duties lost their ticks, whose open jobs need somebody
 * else, whose pay can't be written any more, and where one person does the work of two who would check each other.
 */
export const departmentNotes = (chosen: readonly string[], before: readonly string[] = []): string[] => [
  ...(chosen.includes('usta') ? ['Teknik servis başka departmanla birlikte verilmez.'] : []),
  ...(chosen.length > 0 && ['usta', 'satis'].some((duty) => before.includes(duty) && !chosen.includes(duty))
    ? [
        'Açık işleri atanmamış işlere düşer; sonra birine verirsin.',
        'Yazılmamış hak edişi ya da primi varsa önce onu yaz; sonra yazılamaz.',
      ]
    : []),
  ...combinations
    .filter(({ duties }) => duties.every((duty) => chosen.includes(duty)))
    .map(({ note }) => note),
];
