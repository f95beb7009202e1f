/**
 * In place of the package of this name, a fifth of what a phone loads on the way to its menu: the database client
 * takes it along to search by regular expression in pipelines, and nobody here asks for those.
 */
export const RE2JS = {
  compile(): never {
    throw new Error('Pipelines know no regular expressions here.');
  },
};
