/*
 * Answers the token, document and account requests of a server client over HTTP, from one SQLite
 * database in memory. The store and the accounts are handed out beside the address, so a test can
 * prepare or inspect data without a request. Each route gives false for a path that isn't its own
 * and true once it has answered. Document requests first pass through `named`, which puts them
 * into the form that the store's functions take, and `documentOf` and `commitAnswer` shape what
 * goes back.
 */
import Database from 'better-sqlite3';
import { openAccounts } from '#cloud/local/auth/openAccounts';
import type { ServerAccounts } from '#cloud/local/auth/serverAccounts';
import { pathOfName } from '#cloud/local/documents/names';
import { openDocumentStore } from '#cloud/local/documents/store';
import type { DocumentStore } from '#cloud/local/documents/types';
import { timeOfMicros } from '#cloud/local/documents/values';
import { commitAnswer, documentOf } from '#cloud/local/documents/wire/outgoing';
import { targetOf } from '#cloud/local/documents/wire/targetOf';
import { listen } from '#cloud/local/http/listen';
import type { Route } from '#cloud/local/http/route';

/**
 * What the hosted cloud's server client talks to, over our own store: documents and sign-ins, without access rules.
 * It answers what the tests ask, one after the other.
 */
export async function openStandIn() {
  const file = new Database(':memory:');
  const store = openDocumentStore(file);
  const { accounts, route: signInRoute } = openAccounts(file, { secret: 'test' });
  const routes = [tokenRoute, documentsRoute(store), accountsRoute(accounts), signInRoute];
  // Port 0 lets the system pick a free one, so the address is known only from `server.url`
  // afterwards.
  const server = await listen(routes, { port: 0, host: '127.0.0.1' });
  return {
    store,
    accounts,
    url: server.url,
    /** For a key file: what it opens is fetched here too. */
    key: {
      type: 'external_account',
      audience: 'test',
      subject_token_type: 'urn:ietf:params:oauth:token-type:jwt',
      token_url: `${server.url}/token`,
    },
    async close() {
      // The server goes first: a request that came in after the database was closed would fail on
      // it.
      await server.close();
      file.close();
    },
  };
}

const tokenRoute: Route = async (exchange) => {
  if (exchange.url.pathname !== '/token') return false;
  exchange.sendJson({ access_token: 'test', token_type: 'Bearer', expires_in: 3600 });
  return true;
};

/**
 * `/v1/projects/p/databases/d/documents/users/b:runQuery` gives the root
 * `projects/p/databases/d/documents`, the parent `/users/b` and the method `runQuery`. With
 * `documents:commit` the parent is empty.
 */
const documentsAt = /^\/v1\/(projects\/[^/]+\/databases\/[^/]+\/documents)((?:\/[^:]+)*):(\w+)$/;

function documentsRoute(store: DocumentStore): Route {
  return async (exchange) => {
    const found = documentsAt.exec(decodeURIComponent(exchange.url.pathname));
    if (!found) return false;
    const [, root = '', parent = '', method] = found;
    // biome-ignore lint/suspicious/noExplicitAny: whatever the client sends
    const request = named(await exchange.json()) as any;
    // Read before the request is carried out, and shared by all parts of its answer.
    const readTime = timeOfMicros(store.time);
    // One fixed id does for every transaction, because nothing here keeps track of them: writes
    // reach the store only with `commit`, which leaves `rollback` nothing to undo. A read that
    // opens a transaction gets the id as the first entry of its answer.
    const begun = request.newTransaction ? [{ transaction: 'dA==' }] : [];
    switch (method) {
      case 'beginTransaction':
        exchange.sendJson({ transaction: 'dA==' });
        break;
      case 'rollback':
        exchange.sendJson({});
        break;
      case 'commit':
        // A transaction that only read is committed without writes. The store isn't asked then,
        // and the time of the answer is the one read above.
        exchange.sendJson(
          request.writes?.length
            ? commitAnswer(store.commit(request.writes))
            : { writeResults: [], commitTime: readTime },
        );
        break;
      case 'batchGet': {
        const documents = request.documents.map((name: string) => {
          const document = store.get(pathOfName(name));
          return document ? { found: documentOf(root, document), readTime } : { missing: name, readTime };
        });
        exchange.sendJson([...begun, ...documents]);
        break;
      }
      case 'runQuery': {
        // The parent loses its leading slash: `/users/b` becomes `users/b`, and an empty one stays
        // empty.
        const documents = store.query(targetOf(parent.slice(1), request.structuredQuery));
        const answers = documents.map((document) => ({ document: documentOf(root, document), readTime }));
        // A query that finds nothing still answers with one entry, which carries only the time of
        // reading.
        exchange.sendJson([...begun, ...answers, ...(answers.length ? [] : [{ readTime }])]);
        break;
      }
      default:
        return false;
    }
    return true;
  };
}

/**
 * The leading space matters: it leaves place 0 empty, so that `LESS_THAN` stands at 1 and `EQUAL`
 * at 5.
 */
const comparisons =
  ' LESS_THAN LESS_THAN_OR_EQUAL GREATER_THAN GREATER_THAN_OR_EQUAL EQUAL NOT_EQUAL ARRAY_CONTAINS IN ARRAY_CONTAINS_ANY NOT_IN';
/**
 * Keys are a field and the field right around it, however deep both lie. The place of a word in
 * its list is the number that the client sends for it.
 */
const names: { [key: string]: string[] } = {
  'fieldFilter.op': comparisons.split(' '),
  'compositeFilter.op': ['', 'AND'],
  'orderBy.direction': ['', 'ASCENDING', 'DESCENDING'],
  'updateTransforms.setToServerValue': ['', 'REQUEST_TIME'],
};

/** The server client writes numbers where our store, like the phone's client, has names. */
function named(value: unknown, place = ''): unknown {
  // Entries of a list keep the name of the list as their place, so `orderBy: [{ direction: 2 }]`
  // is looked up as `orderBy.direction` and becomes `DESCENDING`.
  if (Array.isArray(value)) return value.map((one) => named(one, place));
  if (value === null || typeof value !== 'object') return value;
  const entries = Object.entries(value).map(([key, one]) => {
    // Whatever the client sends to stand for null, the store gets a real null.
    if (key === 'nullValue') return [key, null];
    // Only numbers under a listed key are translated; others, such as a limit, stay numbers.
    const words = typeof one === 'number' ? names[`${place}.${key}`] : undefined;
    return [key, words ? words[one] : named(one, key)];
  });
  return Object.fromEntries(entries);
}

const accountsAt = /^\/identitytoolkit\.googleapis\.com\/v\d\/projects\/[^/]+\/(accounts(?::\w+)?|config)$/;

function accountsRoute(accounts: ServerAccounts): Route {
  return async (exchange) => {
    const [, call] = accountsAt.exec(exchange.url.pathname) ?? [];
    if (!call) return false;
    // `Object` turns a body of null or undefined into an empty object, which can be taken apart
    // without an error.
    const { localId, email, password, disableUser } = Object(await exchange.json());
    if (call === 'accounts') {
      try {
        exchange.sendJson({ localId: (await accounts.createUser({ uid: localId, email, password })).uid });
      } catch {
        // Whatever the reason for which creating failed, the client is told that the address is
        // taken.
        exchange.sendJson({ error: { code: 400, message: 'EMAIL_EXISTS' } }, 400);
      }
    } else if (call === 'accounts:lookup') {
      // A lookup sends lists, of which only the first entry is sought; an id goes before an
      // address.
      const sought = localId ? accounts.getUser(localId[0]) : accounts.getUserByEmail(email[0]);
      const found = await sought.catch(() => undefined);
      // An unknown account is no error here: the answer simply has no `users`.
      exchange.sendJson(found ? { users: [{ localId: found.uid, email: found.email }] } : {});
    } else if (call === 'accounts:update') {
      exchange.sendJson({
        localId: (await accounts.updateUser(localId, { password, disabled: disableUser })).uid,
      });
    } else if (call === 'accounts:delete') {
      await accounts.deleteUser(localId);
      exchange.sendJson({});
    } else {
      // Other calls, `config` among them, are acknowledged with a name such as
      // `projects/test/config`, and nothing is kept of them.
      exchange.sendJson({ name: `projects/test/${call}` });
    }
    return true;
  };
}
