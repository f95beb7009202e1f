import { splitCommaList } from '#/kit/text/phrases';

/** Hints in forms, so that every trade reads examples of its own. */
export interface TradeExamples {
  workTitle: string;
  jobDescription: string;
  /** The first one also serves as an example name. */
  materials: string;
  businessName: string;
  brand: string;
  model: string;
  /** Where such devices stand. */
  places: readonly string[];
  /** About buying in bulk and selling by the unit. */
  unitHint: string;
  /** One a line. */
  shortcomings: string;
}

/** A trade with all that one of its businesses would otherwise have to set up by itself. */
export interface ServiceCategory {
  /** The id of the profession that is made of it. */
  key: string;
  name: string;
  group: string;
  examples: TradeExamples;
  deviceTypes: readonly string[];
  brands: readonly string[];
  optionLabel: string;
  options: readonly string[];
  workKinds: readonly string[];
  /** Between two maintenances of a device; 0 is none. */
  maintenanceMonths: number;
  /** Count as maintenance, beside everything that calls itself so. */
  maintenanceWorkKinds: readonly string[];
  /** What customers call the trade. */
  searchWords: readonly string[];
}

/** Lists are written with commas, as on the page where administrators edit professions. */
interface WrittenCategory {
  key: string;
  name: string;
  maintenanceMonths: number;
  searchWords: string;
  deviceTypes: string;
  brands?: string;
  options?: [label: string, options: string];
  workKinds: string;
  maintenanceWorkKinds?: string;
  examples: {
    workTitle: string;
    jobDescription: string;
    materials: string;
    /** The second word of a business's name. */
    trade: string;
    brand?: string;
    model?: string;
    places?: string;
    unitHint?: string;
    shortcomings?: [string, string];
  };
}

export const exampleBusinessName = (trade: string) => `Deniz ${trade}`;

export const categoriesOf = (group: string, written: WrittenCategory[]): ServiceCategory[] =>
  written.map(({ options = ['', ''], examples, ...category }) => ({
    ...category,
    group,
    searchWords: splitCommaList(category.searchWords),
    deviceTypes: splitCommaList(category.deviceTypes),
    brands: splitCommaList(category.brands ?? ''),
    optionLabel: options[0],
    options: splitCommaList(options[1]),
    workKinds: splitCommaList(category.workKinds),
    maintenanceWorkKinds: splitCommaList(category.maintenanceWorkKinds ?? ''),
    examples: {
      workTitle: examples.workTitle,
      jobDescription: examples.jobDescription,
      materials: examples.materials,
      businessName: exampleBusinessName(examples.trade),
      brand: examples.brand ?? '',
      model: examples.model ?? '',
      places: splitCommaList(examples.places ?? ''),
      unitHint: examples.unitHint ?? '',
      shortcomings: examples.shortcomings?.join('\n') ?? '',
    },
  }));
