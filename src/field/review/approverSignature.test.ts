import { expect, test, vi } from 'vitest';
import { readOne } from '#/data/query';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { approverSignature } from '#/field/review/approverSignature';
import { pushScreen } from '#/kit/pages/pageStack';
import { owner } from '#/model/samples.test.support';

vi.mock('#/data/query');
vi.mock('#/kit/pages/pageStack');

const saved = { id: 'patron', png: 'SAVED', ad: 'Ali', tarih: null };
const offline = new Error('offline');

test.each([
  ['the phone has it', [saved], 'SAVED', false],
  ['only the server has it', [offline, saved], 'SAVED', false],
  ['there is none', [offline, null], 'DRAWN', true],
  // It may have been drawn on another phone, which this one mustn't replace.
  ['nobody can be asked', [offline, offline], 'DRAWN', false],
  ['the phone once heard of none, and nobody can be asked', [null, offline], 'DRAWN', false],
])('who approves signs with his own signature: %s', async (_, answers, png, isNew) => {
  vi.mocked(pushScreen).mockResolvedValue('DRAWN');
  const read = vi.mocked(readOne).mockReset();
  for (const answer of answers)
    read.mockImplementationOnce(async () => {
      if (answer instanceof Error) throw answer;
      return answer;
    });
  const given = await approverSignature(repositoryFor(owner));
  expect([given?.signature.png, given?.isNew]).toEqual([png, isNew]);
});
