import { randomUUID } from 'node:crypto';
import type { Upload } from '#cloud/local/files/fileStore';
import type { SignedIn } from '#cloud/local/signedIn';
import { StatusError } from '#cloud/local/status';

const patience = 60 * 60_000;

interface RunningUpload {
  id: string;
  name: string;
  by: SignedIn | undefined;
  upload: Upload;
  md5: unknown;
  size: number;
  parts: Buffer[];
  received: number;
  /** Stays for a while after its end: a client that missed the answer asks how far it got. */
  finished: boolean;
  touchedAt: number;
}

/**
 * Uploads that arrive in pieces. Photos are small, so the pieces wait in memory, and an upload that breaks off
 * leaves nothing on the disk.
 */
export class ResumableUploads {
  readonly #running = new Map<string, RunningUpload>();

  constructor(private readonly now: () => number) {}

  start(begun: Pick<RunningUpload, 'name' | 'by' | 'upload' | 'md5' | 'size'>): RunningUpload {
    for (const { id, touchedAt } of this.#running.values()) {
      if (touchedAt < this.now() - patience) this.#running.delete(id);
    }
    const id = randomUUID();
    const running = { ...begun, id, parts: [], received: 0, finished: false, touchedAt: this.now() };
    this.#running.set(id, running);
    return running;
  }

  get(id: string): RunningUpload {
    const running = this.#running.get(id);
    if (!running) throw new StatusError('NOT_FOUND', 'This upload has ended or was never begun.');
    running.touchedAt = this.now();
    return running;
  }

  add(running: RunningUpload, offset: number, bytes: Buffer): void {
    if (running.finished || offset !== running.received || offset + bytes.length > running.size) {
      throw new StatusError('INVALID_ARGUMENT', `The upload goes on at byte ${running.received}.`);
    }
    running.parts.push(bytes);
    running.received += bytes.length;
  }

  /** The whole content, which is then no longer kept here. */
  finish(running: RunningUpload): Buffer {
    if (running.finished || running.received !== running.size) {
      throw new StatusError('INVALID_ARGUMENT', `${running.received} of ${running.size} bytes have arrived.`);
    }
    running.finished = true;
    return Buffer.concat(running.parts.splice(0));
  }

  forget(running: RunningUpload): void {
    this.#running.delete(running.id);
  }
}
