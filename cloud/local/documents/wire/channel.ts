import { refuse } from '#cloud/local/documents/names';
import type { DocumentStore } from '#cloud/local/documents/types';
import { type Outlet, quietTime, Session, type Stream } from '#cloud/local/documents/wire/session';
import { Unread } from '#cloud/local/documents/wire/unread';
import { readJson } from '#cloud/local/http/readJson';
import type { Exchange, Route } from '#cloud/local/http/route';
import { type ReadIdentity, whoAsks } from '#cloud/local/http/whoAsks';
import { limits } from '#cloud/local/limits';
import { worksHere } from '#cloud/local/rules/worksHere';
import type { SignedIn } from '#cloud/local/signedIn';
import { StatusError } from '#cloud/local/status';

const path = /^\/google\.firestore\.v1\.Firestore\/(Listen|Write)\/channel$/;

type Form = Map<string, string>;

export type OpenStream = (outlet: Outlet, by: SignedIn | undefined) => Stream;
interface Channels {
  route: Route;
  /** Tells every client that the server stops. */
  close(): void;
}

/** The transport under the client's two long-lived streams: see `Session` for what runs over it. */
export function openChannels(
  streams: { Listen: OpenStream; Write: OpenStream },
  readIdentity: ReadIdentity,
  store: DocumentStore,
): Channels {
  const sessions = new Map<string, Session>();
  /** For lists. Whoever writes gets short answers, and must not wait for others. */
  const unread = new Unread();
  /** Characters that strangers have sent on streams that are still there. */
  const fromStrangers = new Map<Session, number>();
  let fromAllStrangers = 0;
  const pulse = setInterval(() => {
    const now = Date.now();
    for (const session of sessions.values()) if (!session.keepAlive(now, sessions.size)) drop(session);
  }, 1_000);
  pulse.unref();

  function drop(session: Session) {
    sessions.delete(session.id);
    fromAllStrangers -= fromStrangers.get(session) ?? 0;
    fromStrangers.delete(session);
    session.drop();
  }

  function count(session: Session, size: number) {
    if (session.worksHere()) return;
    if (fromAllStrangers + size > limits.fromStrangers) {
      throw new StatusError('RESOURCE_EXHAUSTED', 'Those who don’t work here ask for too much at once.');
    }
    fromAllStrangers += size;
    fromStrangers.set(session, (fromStrangers.get(session) ?? 0) + size);
  }

  /** What a stranger sends counts before it is read: of what is refused half-way, something may have stayed. */
  function receive(session: Session, offset: number, form: Form, size: number) {
    count(session, size);
    session.receive(offset, messagesOf(form));
  }

  function open(exchange: Exchange, openStream: OpenStream, body: string) {
    const form = formOf(body);
    const session = openSession(openStream, bearerOf(form));
    count(session, limits.emptyStream);
    sessions.set(session.id, session);
    sendFrame(exchange, [[0, ['c', session.id, '', 8, 14, quietTime + 5_000]]], {
      'X-HTTP-Session-Id': session.id,
    });
    try {
      receive(session, 0, form, body.length);
    } catch (error) {
      session.refuse(error);
    }
  }

  function openSession(openStream: OpenStream, token: string | undefined): Session {
    try {
      const by = whoAsks(token, readIdentity);
      return new Session(
        (outlet) => openStream(outlet, by),
        () => worksHere(store, by),
        by?.uid,
        openStream === streams.Listen ? unread : undefined,
      );
    } catch (error) {
      // The client reads refusals on the stream only.
      const session = new Session(() => ({ receive() {}, end() {} }));
      session.refuse(error);
      return session;
    }
  }

  async function route(exchange: Exchange): Promise<boolean> {
    const name = path.exec(exchange.url.pathname)?.[1] as 'Listen' | 'Write' | undefined;
    if (!name) return false;
    const query = exchange.url.searchParams;
    const isPost = exchange.method === 'POST';
    const id = query.get('SID');
    const isSenderOurs = () => sessions.get(id ?? '')?.worksHere() ?? false;
    const body = isPost ? (await exchange.body(limits.streamRequest, isSenderOurs)).toString('utf8') : '';
    if (isPost && !id) {
      open(exchange, streams[name], body);
      return true;
    }
    const session = sessions.get(id ?? '');
    if (query.get('TYPE') === 'terminate') {
      if (session) drop(session);
      exchange.send(200);
    } else if (!session) {
      // Only with these words, and not as the first ones, the client starts afresh at once.
      exchange.send(400, 'Error: Unknown SID');
    } else {
      session.confirm(Number(query.get('AID') ?? 0));
      if (isPost) {
        const form = formOf(body);
        receive(session, Number(form.get('ofs') ?? 0), form, body.length);
        sendFrame(exchange, session.state);
      } else {
        // Strangers could ask again and again for what is packed anew each time.
        const isPacked = exchange.accepts('gzip') && session.worksHere();
        exchange.outgoing.writeHead(200, {
          ...frameHeaders,
          'X-Accel-Buffering': 'no',
          ...(isPacked && { 'Content-Encoding': 'gzip' }),
        });
        exchange.outgoing.socket?.setNoDelay(true);
        session.attach(exchange.outgoing, query.get('CI') !== '1', isPacked);
      }
    }
    return true;
  }

  return {
    route,
    close() {
      clearInterval(pulse);
      for (const session of sessions.values()) session.close();
      sessions.clear();
    },
  };
}

const frameHeaders = {
  'Content-Type': 'text/plain; charset=utf-8',
  'Cache-Control': 'no-store',
  // Else an iPhone keeps the first few hundred bytes back, to find out what they are.
  'X-Content-Type-Options': 'nosniff',
};

function sendFrame(exchange: Exchange, value: unknown, headers = {}) {
  const text = JSON.stringify(value);
  exchange.send(200, `${text.length}\n${text}`, { ...frameHeaders, ...headers });
}

function formOf(body: string): Form {
  // Beside the messages stand their number, the first one's place, and headers.
  const most = limits.messages + 10;
  if (body.split('&', most + 1).length > most)
    refuse(`One request takes at most ${limits.messages} messages.`);
  return new Map(new URLSearchParams(body));
}

function messagesOf(form: Form): unknown[] {
  const messages: unknown[] = [];
  for (let index = 0; form.has(`req${index}___data__`); index++) {
    messages.push(readJson(form.get(`req${index}___data__`)!));
  }
  return messages;
}

/** These requests go without a preflight, so their headers travel as text in the body. */
function bearerOf(form: Form): string | undefined {
  return /^authorization: ?bearer (.+)$/im.exec(form.get('headers') ?? '')?.[1]?.trim();
}
