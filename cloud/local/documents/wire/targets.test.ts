import Database from 'better-sqlite3';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Chance } from '#cloud/local/demo/story/Chance';
import { openDocumentStore } from '#cloud/local/documents/store';
import type { StructuredQuery } from '#cloud/local/documents/types';
import { openListening } from '#cloud/local/documents/wire/listening';
import { openResumeTokens } from '#cloud/local/documents/wire/resumeTokens';
import { wireWrite } from '#cloud/local/documents/wireWrite';
import type { Guard } from '#cloud/local/rules/guard';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const database = 'projects/p/databases/(default)';
const dayOf = (n: number) => new Date(Date.UTC(2026, 0, 1 + n));
const field = (fieldPath: string) => ({ field: { fieldPath } });
const equal = (fieldPath: string, stringValue: string) => ({
  fieldFilter: { ...field(fieldPath), op: 'EQUAL' as const, value: { stringValue } },
});

const lists: [string, StructuredQuery][] = [
  ['the newest', { orderBy: [{ ...field('zaman'), direction: 'DESCENDING' }], limit: 5 }],
  ['the next of a kind', { where: equal('durum', 'bekliyor'), orderBy: [field('zaman')], limit: 3 }],
  [
    'all from a day on',
    {
      where: {
        fieldFilter: {
          ...field('zaman'),
          op: 'GREATER_THAN_OR_EQUAL',
          value: { timestampValue: dayOf(3).toISOString() },
        },
      },
      orderBy: [field('zaman')],
      limit: 12,
    },
  ],
  ['some in no order', { where: equal('kontrol', 'eksik'), limit: 4 }],
  ['all of a kind', { where: equal('durum', 'yolda') }],
];

/** A phone as the database client is one: it knows nothing but what it was told, and comes back with its last token. */
class Phone {
  readonly list = new Map<string, string>();
  #token: string | undefined;
  #stream: ReturnType<ReturnType<typeof openListening>['openStream']> | undefined;

  constructor(
    private readonly listening: ReturnType<typeof openListening>,
    private readonly query: StructuredQuery,
  ) {}

  come(): this {
    this.#stream = this.listening.openStream({ send: (message) => this.#hear(message) }, undefined);
    const structuredQuery = { from: [{ collectionId: 'randevular' }], ...this.query };
    const query = { parent: `${database}/documents/users/patron`, structuredQuery };
    this.#stream.receive({ database, addTarget: { targetId: 2, query, resumeToken: this.#token } });
    return this;
  }

  leave(): void {
    this.#stream?.end();
    this.#stream = undefined;
  }

  get isHere(): boolean {
    return this.#stream !== undefined;
  }

  // biome-ignore lint/suspicious/noExplicitAny: four forms of message, told apart by their one key.
  #hear({ targetChange, documentChange, documentDelete, filter }: any): void {
    expect(targetChange?.cause).toBeUndefined();
    if (targetChange?.targetChangeType === 'RESET') this.list.clear();
    this.#token = targetChange?.resumeToken ?? this.#token;
    if (documentDelete) this.list.delete(documentDelete.document);
    if (documentChange?.removedTargetIds.length) this.list.delete(documentChange.document.name);
    if (documentChange?.targetIds.length)
      this.list.set(documentChange.document.name, JSON.stringify(documentChange.document));
    if (filter) expect(filter.count).toBe(this.list.size);
  }
}

test.each(
  lists.flatMap(([what, query]) => [
    { what, query, place: 'in memory', longFrom: undefined },
    { what, query, place: 'on the disk', longFrom: -1 },
  ]),
)(
  '$what, $place: a list followed under changes of many shows what a fresh one does',
  ({ query, longFrom }) => {
    const store = openDocumentStore(new Database(':memory:'), longFrom);
    const listening = openListening(
      store,
      { query: () => [] } as unknown as Guard,
      openResumeTokens('secret'),
    );
    const chance = new Chance(7);
    const phones = Array.from({ length: 4 }, () => new Phone(listening, query).come());
    const sizes = new Set<number>();
    for (let round = 0; round < 180; round++) {
      // The collection fills and empties again, several times.
      const isEmptying = round % 60 > 35;
      for (let commits = chance.whole(1, 3); commits > 0; commits--) {
        const writes = Array.from({ length: chance.whole(1, 4) }, () => {
          const path = `users/patron/randevular/r${chance.whole(0, 19)}`;
          if (chance.happens(isEmptying ? 0.9 : 0.15)) return { path, delete: true } as const;
          const set = {
            zaman: dayOf(chance.whole(0, 8)),
            durum: chance.one(['bekliyor', 'yolda', 'tamam']),
            kontrol: chance.one(['eksik', 'tamam']),
            not: chance.whole(0, 1),
          };
          return { path, set };
        });
        store.commit(writes.map(wireWrite));
      }
      // The last phone is away most of the time, the one before it now and then.
      for (const [phone, share] of [[phones[2]!, 0.2] as const, [phones[3]!, 0.8] as const]) {
        if (chance.happens(share)) phone.leave();
        else if (!phone.isHere) phone.come();
      }
      vi.advanceTimersByTime(100);
      const fresh = new Phone(listening, query).come();
      fresh.leave();
      sizes.add(fresh.list.size);
      for (const phone of phones) if (phone.isHere) expect(phone.list).toEqual(fresh.list);
    }
    expect(sizes).toContain(0);
    expect(Math.max(...sizes)).toBe(query.limit ?? Math.max(...sizes));
    listening.close();
  },
);
