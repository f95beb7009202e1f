import { statfs } from 'node:fs/promises';

/** In bytes. Some disks in the network don't know their size: they are never full. */
export async function freeRoom(folder: string): Promise<number> {
  const { blocks, bavail, bsize } = await statfs(folder);
  return blocks > 0 ? bavail * bsize : Number.POSITIVE_INFINITY;
}
