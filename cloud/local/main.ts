import { chmodSync, existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { randomCode } from '#/model/randomCode';
import { plantDemo } from '#cloud/local/demo/plant';
import { startServer } from '#cloud/local/server';

// The command behind `npm start`: settings in, a working business out.

const { PORT = '4000', HOST = '127.0.0.1', DATA_DIR = 'data', DEMO_PASSWORD } = process.env;
const dataDir = resolve(DATA_DIR);
const appFolder = fileURLToPath(new URL('../app', import.meta.url));

async function start() {
  const server = await startServer({ port: Number(PORT), host: HOST, dataDir, appFolder });

  let stopping = false;
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.on(signal, async () => {
      if (stopping) return;
      stopping = true;
      await server.close();
      process.exit(0);
    });
  }

  const passwordFile = join(dataDir, 'demo-password');
  console.info(`\nOrtafel: ${server.url}\n`);
  if (!server.store.get('users/patron')) {
    const password = DEMO_PASSWORD || randomCode(10);
    writeFileSync(passwordFile, `${password}\n`, { mode: 0o600 });
    chmodSync(passwordFile, 0o600);
    const { authenticatorKey } = await plantDemo(server, password);
    console.info(`Authenticator key of yonetici, shown once: ${authenticatorKey}`);
  }
  if (existsSync(passwordFile)) {
    const people = 'patron mudur muhendis satis ofis depo muhasebe usta1 usta2 tekkisi temsilci yonetici';
    console.info(`Sign in as: ${people}`);
    console.info(`Password: ${readFileSync(passwordFile, 'utf8').trim()}`);
  }
  console.info('\nCtrl+C stops it; the data stays.');
}

start().catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});
