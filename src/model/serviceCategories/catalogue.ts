import type { ProfessionRecord } from '#/model/profession';
import { appliances } from '#/model/serviceCategories/appliances';
import { building } from '#/model/serviceCategories/building';
import { cleaning } from '#/model/serviceCategories/cleaning';
import { electricity } from '#/model/serviceCategories/electricity';
import { heatingAndCooling } from '#/model/serviceCategories/heatingAndCooling';
import { industry } from '#/model/serviceCategories/industry';
import { others } from '#/model/serviceCategories/others';
import { security } from '#/model/serviceCategories/security';
import type { ServiceCategory } from '#/model/serviceCategories/serviceCategory';
import { water } from '#/model/serviceCategories/water';

/** Every trade that comes ready-made. The order counts: the first one that fits a word wins. */
export const serviceCategoryCatalogue: readonly ServiceCategory[] = [
  ...heatingAndCooling,
  ...appliances,
  ...security,
  ...electricity,
  ...water,
  ...building,
  ...cleaning,
  ...industry,
  ...others,
];

export const categoryByKey = (key: string) =>
  serviceCategoryCatalogue.find((category) => category.key === key);

/** The shared record that a business's technicians choose from; it sorts by its place in the catalogue. */
export const professionFromCategory = (category: ServiceCategory): ProfessionRecord => ({
  id: category.key,
  ad: category.name,
  turler: [...category.deviceTypes],
  markalar: [...category.brands],
  secenekEtiketi: category.optionLabel,
  secenekler: [...category.options],
  islemler: [...category.workKinds],
  bakimAy: category.maintenanceMonths,
  sira: serviceCategoryCatalogue.indexOf(category) + 1,
});
