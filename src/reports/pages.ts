import { page } from '#/kit/pages/page';

/** "Haftanın istisnaları": what others did that the owner may want to look at. */
export const exceptionsPage = page(() =>
  import('#/reports/exceptions/ExceptionDigestPage').then((module) => module.ExceptionDigestPage),
);
