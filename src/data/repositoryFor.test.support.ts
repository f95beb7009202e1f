import { DataRepository } from '#/data/repository';
import { alone } from '#/model/samples.test.support';

/** The data of a business in the hands of this person. */
export const repositoryFor = (person: typeof alone, business = person) =>
  new DataRepository(business.id, () => ({ person, business }));

/** In the hands of somebody who works for himself. */
export const repository = repositoryFor(alone);
