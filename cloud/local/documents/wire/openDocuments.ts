import type { DocumentStore } from '#cloud/local/documents/types';
import { openChannels } from '#cloud/local/documents/wire/channel';
import { openListening } from '#cloud/local/documents/wire/listening';
import { documentsRoute } from '#cloud/local/documents/wire/rest';
import { openResumeTokens } from '#cloud/local/documents/wire/resumeTokens';
import { openWriteStream } from '#cloud/local/documents/wire/writeStream';
import type { Route } from '#cloud/local/http/route';
import type { ReadIdentity } from '#cloud/local/http/whoAsks';
import type { Guard } from '#cloud/local/rules/guard';

/**
 * Speaks the database client's protocol: everything that it asks of the documents passes here. `secret` signs what
 * clients bring back.
 */
export function openDocuments(
  store: DocumentStore,
  guard: Guard,
  readIdentity: ReadIdentity,
  secret: string,
) {
  const listening = openListening(store, guard, openResumeTokens(secret));
  const channels = openChannels(
    {
      Listen: listening.openStream,
      Write: (outlet, by) => openWriteStream({ store, guard }, outlet, by),
    },
    readIdentity,
    store,
  );
  const routes: Route[] = [channels.route, documentsRoute(store, guard, readIdentity)];
  return {
    routes,
    /** Tells every client that the server stops. */
    close() {
      channels.close();
      listening.close();
    },
  };
}
