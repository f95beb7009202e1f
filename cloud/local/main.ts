import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { randomCode } from '#/model/randomCode';
import { browserAddress } from '#/platform/deployment';
import { newTotpSecret } from '#cloud/local/auth/totp';
import { plantDemo } from '#cloud/local/demo/plant';
import { addressesOf } from '#cloud/local/http/addresses';
import { startServer } from '#cloud/local/server';

// The command behind `npm start`: settings in, a working business out.

const { PORT, HOST, DATA_DIR, BACKUP_DIR, DEMO, DEMO_PASSWORD } = process.env;
const dataDir = resolve(DATA_DIR || 'data');
const appFolder = fileURLToPath(new URL('../app', import.meta.url));
/** A firm with everybody who can work in one, and whoever has an account of his own. */
const people = {
  patron: 'owner',
  mudur: 'manager',
  muhendis: 'engineer, checks finished work',
  satis: 'sales',
  ofis: 'office',
  depo: 'depot',
  muhasebe: 'accounting',
  usta1: 'technician, as are usta2 and usta3',
  tekkisi: 'a one-person business',
  temsilci: 'a sales representative',
  yonetici: 'administrator of all businesses',
};

async function start() {
  const server = await startServer({
    port: Number(PORT || 4000),
    host: HOST || '127.0.0.1',
    dataDir,
    backupDir: BACKUP_DIR && resolve(BACKUP_DIR),
    appFolder,
  });

  let stopping = false;
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.on(signal, async () => {
      if (stopping) return;
      stopping = true;
      await server.close();
      // `process.exit` would wait until a disk that has gone answers.
      if (server.isCopying()) process.kill(process.pid, 'SIGKILL');
      process.exit(0);
    });
  }

  const signInFile = join(dataDir, 'demo-password');
  const anybody = { parent: '', query: { from: [{ collectionId: 'users' }], limit: 1 } };
  const isEmpty = server.store.query(anybody).length === 0;
  if (isEmpty && DEMO !== '0') {
    console.info('Making a business to try it with…');
    const [password, authenticatorKey] = [DEMO_PASSWORD || randomCode(10), newTotpSecret()];
    // Before the business: after a crash in between, the next start makes both anew.
    writeFileSync(signInFile, `${password}\n${authenticatorKey}\n`, { mode: 0o600 });
    await plantDemo(server, password, authenticatorKey);
  }

  const [address, ...others] = addressesOf(server.url);
  console.info(`\nOrtafel: ${address}`);
  if (others.length > 0) console.info(`On phones in the same network: ${others.join(' or ')}`);
  if (!browserAddress()) {
    const reach = others.length > 0 ? 'in this network at most' : 'on this machine only';
    console.info(`Links to customers open ${reach}: VITE_WEB_ADDRESS isn't set, see docs/server.md.`);
  }
  if (isEmpty && DEMO === '0') {
    console.info(
      '\nNobody can sign in yet: stop it and make a business, as README.md tells under "Your own business".',
    );
  }
  if (existsSync(signInFile)) {
    const [password, authenticatorKey] = readFileSync(signInFile, 'utf8').split('\n');
    const names = Object.entries(people).map(([name, who]) => `  ${name.padEnd(9)} ${who}`);
    console.info(`\nSign in as one of\n${names.join('\n')}\nPassword: ${password}`);
    if (authenticatorKey) console.info(`Key for the authenticator app of yonetici: ${authenticatorKey}`);
  }
  if (!isEmpty && !existsSync(signInFile) && !BACKUP_DIR) {
    console.warn('\nIf this disk breaks, everything is lost: BACKUP_DIR isn’t set, see docs/server.md.');
  }
  const newest = new Date(server.store.time / 1000);
  if (newest.getTime() > Date.now() + 60_000) {
    console.warn(
      `\nThe clock of this machine is behind the newest entry, of ${newest.toLocaleString()}: set it.`,
    );
  }
  console.info('\nCtrl+C stops it; the data stays.');
}

start().catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});
