import type { Documents } from '#cloud/local/rules/guard.ts';
import type { SignedIn } from '#cloud/local/signedIn.ts';
import { StatusError } from '#cloud/local/status.ts';

export interface FileFacts {
  size: number;
  contentType: string;
  /** The uploader's own entries ("customMetadata" on the phone). */
  metadata: { [key: string]: string };
}

/** Judges what a person asks of the stored files. `existing` is the file that stands at the path now. */
export interface FileGuard {
  read(path: string, by: SignedIn | undefined): void;
  write(path: string, by: SignedIn | undefined, file: FileFacts, existing: FileFacts | undefined): void;
  delete(path: string, by: SignedIn | undefined, existing: FileFacts | undefined): void;
  list(prefix: string, by: SignedIn | undefined): void;
}

export function openFileGuard(_documents: Documents, _rules: string, _file = 'storage.rules'): FileGuard {
  const refuse = () => {
    throw new StatusError('PERMISSION_DENIED', 'No access rule allows this.');
  };
  return { read: refuse, write: refuse, delete: refuse, list: refuse };
}
