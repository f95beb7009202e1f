import type { Database } from 'better-sqlite3';
import { openFileStore } from '#cloud/local/files/fileStore';
import { filesRoute } from '#cloud/local/files/route';
import { serverFiles } from '#cloud/local/files/serverFiles';
import type { ReadIdentity } from '#cloud/local/http/whoAsks';
import type { FileGuard } from '#cloud/local/rules/fileGuard';

/** The file store: photos, invoices, backups. `folder` holds their bytes and nothing else. */
export function openFiles(
  database: Database,
  folder: string,
  guard: FileGuard,
  verifyToken: ReadIdentity,
  now: () => number = Date.now,
) {
  const store = openFileStore(database, folder, now);
  return {
    route: filesRoute(store, guard, verifyToken, now),
    /** For functions. `address` is where the asking client reached the server: `exchange.url.origin`. */
    filesAt: (address: string) => serverFiles(store, address),
  };
}
