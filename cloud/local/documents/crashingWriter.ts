import { openDatabaseFile } from '#cloud/local/databaseFile';
import { openDocumentStore } from '#cloud/local/documents/store';
import { wireWrite } from '#cloud/local/documents/wireWrite';

/** Writes two documents together, again and again, and tells each number that was answered, until it is killed. */
const store = openDocumentStore(openDatabaseFile(process.argv[2]!));
for (let n = 1; ; n++) {
  const text = 'x'.repeat((n * 997) % 20_000);
  store.commit([wireWrite({ path: 'x/a', set: { n, text } }), wireWrite({ path: 'x/b', set: { n, text } })]);
  process.stdout.write(`${n}\n`);
}
