import { resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { openOwnAccount } from '#cloud/local/openOwnAccount';

// The command behind `npm run business`.

const usage = `npm run business -- "Firma adı" kullanici     a business with its owner
npm run business -- --admin kullanici         an administrator, who looks after all businesses

Stop the server first. DATA_DIR is the folder of "npm start".`;

async function open() {
  const { values, positionals } = parseArgs({
    options: { admin: { type: 'boolean' }, help: { type: 'boolean' } },
    allowPositionals: true,
  });
  const isAdministrator = values.admin === true;
  const [userName = '', name = ''] = positionals.toReversed();
  const isComplete = userName !== '' && (isAdministrator || name.trim() !== '') && positionals.length <= 2;
  if (values.help || !isComplete) throw new Error(usage);

  const dataDir = resolve(process.env.DATA_DIR || 'data');
  const opened = await openOwnAccount(dataDir, { name, userName, isAdministrator });
  console.info(`\n${isAdministrator ? 'The administrator' : name.trim()} can sign in after "npm start".`);
  console.info(`User name: ${opened.userName}\nPassword: ${opened.password}`);
  if (opened.authenticatorKey) console.info(`Key for the authenticator app: ${opened.authenticatorKey}`);
  console.info(
    isAdministrator
      ? 'They are shown only now. If they get lost, make another administrator.'
      : 'They are shown only now. The password can be changed in the application.',
  );
}

open().catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});
