import { join } from 'node:path';
import { loginDomain, supportPhone } from '#/platform/deployment';
import { openAccounts } from '#cloud/local/auth/openAccounts';
import { serverSecret } from '#cloud/local/auth/secret';
import { noteState } from '#cloud/local/copyPlace';
import { openDatabaseFile } from '#cloud/local/databaseFile';
import { openDocumentStore } from '#cloud/local/documents/store';
import { openDocuments } from '#cloud/local/documents/wire/openDocuments';
import { openFiles } from '#cloud/local/files/openFiles';
import { openFunctions } from '#cloud/local/functions/openFunctions';
import { applicationRoute } from '#cloud/local/http/application';
import { customerRoute } from '#cloud/local/http/customers';
import { healthRoute } from '#cloud/local/http/health';
import { type HttpOptions, listen } from '#cloud/local/http/listen';
import { startNightlyCopy } from '#cloud/local/nightlyCopy';
import { noteTrouble } from '#cloud/local/noteTrouble';
import { openFileGuard } from '#cloud/local/rules/fileGuard';
import { openGuard } from '#cloud/local/rules/guard';
import { worksHere } from '#cloud/local/rules/worksHere';
import { watchDisk } from '#cloud/local/watchDisk';
import documentRules from '#cloud/rules/firestore.rules?raw';
import fileRules from '#cloud/rules/storage.rules?raw';

interface ServerOptions extends HttpOptions {
  /** Everything that is kept lies here. */
  dataDir: string;
  /** A folder on another disk, for a copy of everything. */
  backupDir?: string | undefined;
  /** The built application, when this server is to hand it out. */
  appFolder?: string;
}

/** The whole cloud on one machine, behind one port. */
export async function startServer({ dataDir, backupDir, appFolder, ...http }: ServerOptions) {
  const file = openDatabaseFile(dataDir);
  const store = openDocumentStore(file);
  const secret = serverSecret(dataDir);
  const { accounts, route: signIn, verifyToken } = openAccounts(file, { secret });
  const documents = openDocuments(store, openGuard(store, documentRules), verifyToken, secret);
  const files = openFiles(file, join(dataDir, 'files'), openFileGuard(store, fileRules), verifyToken);
  const settings = { loginDomain, supportPhone };
  const functions = openFunctions({ file, store, accounts, filesAt: files.filesAt, verifyToken, settings });

  const routes = [
    healthRoute,
    ...documents.routes,
    signIn,
    files.route,
    functions.route,
    customerRoute(store),
  ];
  if (appFolder) routes.push(applicationRoute(appFolder));
  const stopServices = async () => {
    await functions.stop();
    file.close();
  };
  const isOurToken = (token = '') => worksHere(store, verifyToken(token));
  const server = await listen(routes, http, isOurToken).catch(async (error) => {
    documents.close();
    await stopServices();
    throw error;
  });
  const { doDailyWork } = functions;
  await noteState(dataDir);
  const copies = backupDir ? startNightlyCopy({ file, store, dataDir, backupDir, doDailyWork }) : undefined;
  // Who wants no copy any more misses none.
  if (!backupDir) await noteTrouble(store, 'kopyasiz', false);
  const disk = await watchDisk(store, dataDir);

  return {
    url: server.url,
    store,
    accounts,
    /** Until everything that follows from the writes so far has happened. */
    idle: functions.idle,
    /** Whether something is being written to the other disk: closing doesn't wait for it. */
    isCopying: () => copies?.isUnderway() ?? false,
    /** Refuses newcomers first: a client that got in again now would take long to notice the end. */
    async close() {
      server.refuseAll();
      copies?.stop();
      disk.stop();
      documents.close();
      await server.close();
      await stopServices();
    },
  };
}
