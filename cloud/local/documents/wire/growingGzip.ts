import type { ServerResponse } from 'node:http';
import { constants, crc32, deflateRawSync } from 'node:zlib';

const head = Buffer.from([0x1f, 0x8b, 8, 0, 0, 0, 0, 0, 0, 0xff]);
const lastBlock = [3, 0];
const options = { level: constants.Z_BEST_SPEED, finishFlush: constants.Z_SYNC_FLUSH };

/**
 * An answer that is read while it grows, as one gzip file. Each part is packed by itself: it can be read at once, and
 * a stream that stays open for hours keeps no packer in the memory.
 */
export class GrowingGzip {
  private sum = 0;
  private size = 0;

  constructor(private readonly response: ServerResponse) {
    response.write(head);
  }

  write(part: Buffer): void {
    this.sum = crc32(part, this.sum);
    this.size += part.length;
    this.response.write(deflateRawSync(part, options));
  }

  end(): void {
    const tail = Buffer.from([...lastBlock, ...new Uint8Array(8)]);
    tail.writeUInt32LE(this.sum, 2);
    tail.writeUInt32LE(this.size, 6);
    this.response.end(tail);
  }
}
