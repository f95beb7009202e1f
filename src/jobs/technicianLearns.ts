import { isHosted } from '#/platform/deployment';

/** How a technician learns of work that he is given: no message leaves one's own server. */
export const technicianLearns = () =>
  isHosted
    ? { beforeSaving: 'usta telefonundan bildirim alır.', afterSaving: 'Ustaya bildirim gider.' }
    : { beforeSaving: 'usta uygulamayı açınca görür.', afterSaving: 'Usta uygulamayı açınca görür.' };
