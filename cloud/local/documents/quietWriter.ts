import type { Write } from '#/model/writes';
import { inPieces } from '#cloud/functions/inPieces';
import type { DatabaseFile } from '#cloud/local/databaseFile';
import type { DocumentStore, WireWrite } from '#cloud/local/documents/types';
import { wireWrite } from '#cloud/local/documents/wireWrite';

const pieceSize = 500;

/**
 * For data that comes back as it was. It waits on the disk until the last of it is there, and is then stored in one
 * piece; nothing follows from it.
 */
export function quietWriter(store: DocumentStore, file: DatabaseFile) {
  // Goes with the server, however that ends.
  file.exec('create temp table if not exists coming (writer integer not null, piece text not null)');
  const keep = file.prepare('insert into coming values (?, ?)');
  const next = file.prepare<[number, number], { rowid: number; piece: string }>(
    'select rowid, piece from coming where writer = ? and rowid > ? order by rowid limit 1',
  );
  const forget = file.prepare('delete from coming where writer = ?');
  let writers = 0;

  return async (writes: Iterable<Write> | AsyncIterable<Write>): Promise<void> => {
    const writer = ++writers;
    function* kept(): Iterable<WireWrite[]> {
      for (let one = next.get(writer, 0); one; one = next.get(writer, one.rowid)) yield JSON.parse(one.piece);
    }
    try {
      for await (const piece of inPieces(writes, pieceSize))
        keep.run(writer, JSON.stringify(piece.map(wireWrite)));
      store.takeOver(kept());
    } finally {
      forget.run(writer);
    }
  };
}
