import { resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { openAdministrator, openBusiness } from '#cloud/functions/account/openOwnAccount';
import { openFolder } from '#cloud/local/openFolder';

// The command behind `npm run business`.

const usage = `npm run business -- "Firma adı" kullanici "Adı Soyadı"
    a business with its owner, whose office gives the jobs to technicians
npm run business -- --one-person "Firma adı" kullanici "Adı Soyadı"
    one whose owner does the jobs himself, alone, with a partner or with a helper; this can't be changed later
npm run business -- --admin kullanici
    an administrator, who looks after all businesses

Stop the server first. DATA_DIR is the folder of "npm start".
With --project NAME they are made in that project of the hosted cloud.
For a business that is there already, the first two set its owner's name.`;

async function open() {
  const { values, positionals } = parseArgs({
    options: {
      admin: { type: 'boolean' },
      'one-person': { type: 'boolean' },
      project: { type: 'string' },
      help: { type: 'boolean' },
    },
    allowPositionals: true,
  });
  const isComplete = positionals.length === (values.admin ? 1 : 3) && positionals.every((one) => one.trim());
  if (values.help || !isComplete) throw new Error(usage);

  if (values.project !== undefined) {
    // Only here: the server client takes a second to load.
    const { openProject } = await import('#cloud/hosted/openProject');
    return openIn(openProject(values.project), positionals, values);
  }
  const folder = openFolder(resolve(process.env.DATA_DIR || 'data'));
  return openIn(folder, positionals, values).finally(() => folder.close());
}

async function openIn(
  own: Parameters<typeof openBusiness>[0],
  given: string[],
  { admin, 'one-person': isOnePerson }: { admin?: boolean; 'one-person'?: boolean },
) {
  if (admin) {
    const [userName = ''] = given;
    const opened = await openAdministrator(own, userName);
    console.info(`\nUser name: ${opened.userName}\nPassword: ${opened.password}`);
    console.info(`Key for the authenticator app: ${opened.authenticatorKey}`);
    console.info('They are shown only now. If they get lost, make another administrator.');
    return;
  }
  const [name = '', userName = '', ownerName = ''] = given;
  const opened = await openBusiness(own, { name, userName, ownerName, isOnePerson });
  if (!opened) {
    console.info(`\n${name.trim()} was there already: its owner is now called ${ownerName.trim()}.`);
    return;
  }
  console.info(`\n${name.trim()} is there. Its owner signs in with\nUser name: ${opened.userName}`);
  console.info(`Password: ${opened.password}`);
  console.info('They are shown only now. The password can be changed in the application.');
  console.info('If it gets lost, an administrator gives a new one: npm run business -- --admin kullanici');
}

open().catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});
