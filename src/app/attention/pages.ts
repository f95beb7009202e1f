import type { HomeCardKind } from '#/app/attention/homeCard';
import { page } from '#/kit/pages/page';
import { pushScreen } from '#/kit/pages/pageStack';

/** Everything that waits of one kind. */
export const attentionGroupPage = page<{ kind: HomeCardKind; title: string }>(
  () => import('#/app/attention/AttentionGroupPage').then((module) => module.AttentionGroupPage),
  { besidePanel: true },
);

export const openAttentionGroupPage = (kind: HomeCardKind, title: string) => () =>
  pushScreen(attentionGroupPage, { kind, title });
