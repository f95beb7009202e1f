import { randomUUID } from 'node:crypto';
import type { ServerResponse } from 'node:http';
import { GrowingGzip } from '#cloud/local/documents/wire/growingGzip';
import { Unread } from '#cloud/local/documents/wire/unread';
import { limits } from '#cloud/local/limits';
import { StatusError } from '#cloud/local/status';

/** What runs over a channel: the listening stream or the writing stream of one client. */
export interface Stream {
  receive(message: unknown): void;
  /** The client has left, or was refused. */
  end(): void;
}

/** How a stream speaks to its client. */
export interface Outlet {
  /** `whenRead` is called once the client has confirmed that the message arrived. */
  send(message: object, whenRead?: () => void): void;
}

/** Long enough that a phone's radio may rest, short enough that proxies keep the connection. */
export const quietTime = 25_000;
/** A client that doesn't come back for its answers has gone: a reload, a dead battery. */
const patience = 60_000;
/** The slowest phone has fetched an answer by then. A page asleep in the background never will. */
const longestFetch = 60 * 60_000;
/** Who takes nothing for this long while the memory is full isn't slow: he doesn't read. */
const shortPatience = 10_000;
/** The browser keeps all text of an answer until it ends, so answers end now and then. */
const answerSize = 4 * 1024 * 1024;
const answerAge = 10 * 60_000;
/** Some time after a burst such as a first list the answer ends too, which lets both sides forget it. */
const burstSize = 256 * 1024;
const frameSize = 64 * 1024;
/** What a connection holds back takes room a second time, so it gets no more than a fast phone fetches at once. */
const aheadSize = 1024 * 1024;
/** Packed, the same text takes about an eighth. */
const packedAheadSize = aheadSize / 8;
/** From here on a long list sets out before it is complete. */
const earlySize = 2 * frameSize;

interface Answer {
  response: ServerResponse;
  /** The response itself, or what packs for it. */
  text: { write(part: Buffer): void; end(): void };
  aheadSize: number;
  /** False: the client polls, each answer ends with its first content. */
  streaming: boolean;
  openedAt: number;
  writtenAt: number;
  size: number;
}
interface Entry {
  id: number;
  /** Bytes, which go back to the machine soon after they are read; text would fill the memory some four times over. */
  text: Buffer;
  /** In UTF-16 units, as the browser counts. */
  size: number;
  whenRead: (() => void) | undefined;
}

/**
 * One client's channel: numbered messages in both directions over plain requests. What the client hasn't
 * confirmed is kept and sent again; what it sends twice is handled once.
 */
export class Session implements Outlet {
  readonly id = randomUUID();
  private readonly stream: Stream;
  private over = false;

  private readonly early = new Map<number, unknown>();
  private nextIncoming = 0;

  private unread: Entry[] = [];
  private unreadSize = 0;
  /** When the client last took something, or had nothing to take. */
  private tookAt = Date.now();
  /** What the connections still hold back. */
  private heldBack = 0;
  /** What no answer has taken along yet. */
  private waitingSize = 0;
  /** The handshake was number 0. */
  private lastId = 0;
  private writtenId = 0;
  private answer: Answer | undefined;
  /** Answers that a slow connection is still fetching, the open one included. */
  private readonly underway = new Set<ServerResponse>();
  private leftAt = Date.now();
  private flushing = false;

  constructor(
    open: (outlet: Outlet) => Stream,
    readonly worksHere = () => false,
    private readonly person = '',
    private readonly unreadByAll = new Unread(),
  ) {
    this.stream = open(this);
  }

  /** Messages come numbered; over several connections they can overtake each other. */
  receive(offset: number, messages: unknown[]): void {
    if (offset > this.nextIncoming + limits.messagesAhead) {
      throw new StatusError('INVALID_ARGUMENT', 'Too many messages are missing before these.');
    }
    for (const [index, message] of messages.entries()) {
      if (offset + index >= this.nextIncoming) this.early.set(offset + index, message);
    }
    this.handleNext();
    if (this.early.size === 0 || this.worksHere()) return;
    // A stranger could fill the memory with messages that wait for one that he never sends, or for him to read.
    this.early.clear();
    throw new StatusError('RESOURCE_EXHAUSTED', 'These messages can’t be handled now.');
  }

  private handleNext(): void {
    // Whoever asks for one long list after the other, and doesn't read, would fill the memory.
    const mayAsk = () => this.unreadSize < limits.unread && this.unreadByAll.mayAsk(this.person);
    while (this.early.has(this.nextIncoming) && mayAsk()) {
      const message = this.early.get(this.nextIncoming);
      this.early.delete(this.nextIncoming++);
      // After a refusal the client sends the rest again on a new stream: here it must not count.
      if (!this.over) this.handle(message);
    }
  }

  private handle(message: unknown): void {
    try {
      this.stream.receive(message);
    } catch (error) {
      this.refuse(error);
    }
  }

  /** Ends the stream with a reason. The channel stays until the client has read it. */
  refuse(error: unknown): void {
    if (this.over) return;
    if (!(error instanceof StatusError)) console.error(error);
    const { status, httpCode, message } =
      error instanceof StatusError ? error : new StatusError('INTERNAL', 'The server failed.');
    this.send({ error: { code: httpCode, status, message } });
    this.end();
  }

  end(): void {
    if (this.over) return;
    this.over = true;
    this.stream.end();
  }

  send(message: object, whenRead?: () => void): void {
    if (!this.over) this.enqueue(JSON.stringify([message]), whenRead);
  }

  private enqueue(text: string, whenRead?: () => void): void {
    if (this.unread.length === 0) this.tookAt = Date.now();
    this.unread.push({ id: ++this.lastId, text: Buffer.from(text), size: text.length, whenRead });
    this.count(text.length);
    this.waitingSize += text.length;
    if (this.waitingSize >= earlySize) {
      // The client reads the beginning of a long list while its end is still being written.
      this.flush();
      this.answer?.response.socket?.uncork();
    }
    if (this.flushing) return;
    this.flushing = true;
    // What one request or one commit causes travels together.
    queueMicrotask(() => {
      this.flushing = false;
      this.flush();
    });
  }

  private count(size: number): void {
    this.unreadSize += size;
    this.unreadByAll.add(this.person, size);
  }

  /** The client has read everything up to this number. */
  confirm(id: number): void {
    let read = 0;
    for (const entry of this.unread) {
      if (entry.id > id) break;
      this.count(-entry.size);
      entry.whenRead?.();
      read++;
    }
    if (read === 0) return;
    this.unread = this.unread.slice(read);
    this.tookAt = Date.now();
    this.handleNext();
  }

  /** Whether answers find their way, the newest number, and how much is unconfirmed: the client asks for it. */
  get state(): [0 | 1, number, number] {
    return [this.answer ? 1 : 0, this.lastId, this.unreadSize];
  }

  /** A new waiting request takes the place of the old one and gets everything unconfirmed again. */
  attach(response: ServerResponse, streaming: boolean, isPacked = false): void {
    this.finishAnswer();
    const now = Date.now();
    const answer: Answer = {
      response,
      text: isPacked ? new GrowingGzip(response) : response,
      aheadSize: isPacked ? packedAheadSize : aheadSize,
      streaming,
      openedAt: now,
      writtenAt: now,
      size: 0,
    };
    this.answer = answer;
    this.writtenId = this.unread[0] ? this.unread[0].id - 1 : this.lastId;
    this.underway.add(response);
    response.on('drain', () => {
      this.tookAt = Date.now();
      if (this.answer === answer) this.flush();
    });
    response.on('close', () => {
      this.underway.delete(response);
      this.leftAt = Date.now();
      if (this.answer === answer) this.answer = undefined;
    });
    // The client measures how soon the first bytes come: silence looks like a proxy that holds them back.
    if (streaming && this.unread.length === 0) this.enqueue('["noop"]');
    this.flush();
    this.handleNext();
  }

  private flush(): void {
    const answer = this.answer;
    this.waitingSize = 0;
    if (!answer) return;
    const first = this.unread[0]?.id ?? this.lastId + 1;
    // Who confirms what he never got doesn't get it.
    this.writtenId = Math.max(this.writtenId, first - 1);
    let frame: Buffer[] = [];
    let size = 0;
    const add = (text: Buffer, length = text.length) => {
      frame.push(text);
      size += length;
    };
    const write = () => {
      add(Buffer.from(']'));
      answer.text.write(Buffer.concat([Buffer.from(`${size}\n`), ...frame]));
      answer.size += size;
      frame = [];
      size = 0;
    };
    const isFull = () => answer.size >= answerSize || answer.response.writableLength >= answer.aheadSize;
    while (this.writtenId < this.lastId && !isFull()) {
      const { id, text, size: length } = this.unread[this.writtenId + 1 - first]!;
      add(Buffer.from(`${frame.length > 0 ? ',' : '['}[${id},`));
      add(text, length);
      add(Buffer.from(']'));
      this.writtenId = id;
      if (size >= frameSize) write();
    }
    if (frame.length > 0) write();
    if (answer.size === 0) return;
    answer.writtenAt = Date.now();
    if (!answer.streaming || answer.size >= answerSize) this.finishAnswer();
  }

  private finishAnswer(): void {
    if (!this.answer) return;
    this.answer.text.end();
    this.answer = undefined;
    this.leftAt = Date.now();
  }

  /** Called every second. False when the client has gone for good, or doesn't read what others need the room for. */
  keepAlive(now: number, clients = 1): boolean {
    // Room may have come. Who isn't there gets none of it.
    if (this.answer) this.handleNext();
    const share = this.unreadByAll.isFull ? limits.unreadByAll / clients : Number.POSITIVE_INFINITY;
    const stillFor = this.stillFor(now);
    if (this.unreadSize > limits.unread && stillFor > patience) return false;
    if (this.unreadSize > share && stillFor > shortPatience) return false;
    if (!this.answer) return now - this.leftAt < (this.underway.size > 0 ? longestFetch : patience);
    if (now - this.answer.openedAt > answerAge || this.answer.size > burstSize) this.finishAnswer();
    else if (now - this.answer.writtenAt >= quietTime) this.enqueue('["noop"]');
    return true;
  }

  /** How long the client has taken nothing of what waits for it. */
  private stillFor(now: number): number {
    const before = this.heldBack;
    this.heldBack = 0;
    for (const response of this.underway) this.heldBack += response.writableLength;
    if (this.heldBack < before || (this.answer && this.heldBack === 0)) this.tookAt = now;
    return now - this.tookAt;
  }

  /** The client has gone, and everything that was kept for it goes too. */
  drop(): void {
    this.end();
    this.count(-this.unreadSize);
    this.unread = [];
    for (const response of this.underway) response.destroy();
  }

  /** Tells the client at once that the server goes. */
  close(): void {
    this.end();
    this.enqueue('["close"]');
    this.flush();
    this.finishAnswer();
  }
}
