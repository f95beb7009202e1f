import { expect, test } from 'vitest';
import { commitThrough } from '#/data/writeBatch';
import type { Write } from '#/model/writes';

test('a change that somebody wants once more never looks like one sent twice', async () => {
  const sent: unknown[][] = [];
  const send = (...call: unknown[]) => void sent.push(call);
  const mark = () => 'mark';
  const client = {
    at: (path: string) => path,
    batch: { set: send, update: send, delete: send, commit: async () => {} },
    ...{ serverTimestamp: mark, increment: mark, deleteField: mark, arrayUnion: mark, arrayRemove: mark },
  };
  const changes: Write[] = [
    { path: 'a/limit', update: { n: 50 } },
    { path: 'a/limit', merge: { n: 50 } },
  ];
  await commitThrough(client, [...changes, ...changes]);
  for (const [first, again] of [
    [sent[0], sent[2]],
    [sent[1], sent[3]],
  ]) {
    expect(first).toContainEqual(expect.objectContaining({ n: 50 }));
    expect(again).not.toEqual(first);
  }
});
