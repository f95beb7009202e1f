import { sharedValue } from '#/kit/sharedValue';
import type { JobPhoto } from '#/model/jobPhoto';

const mostAttempts = 30;
const betweenAttempts = 20_000;

interface DirectUpload {
  photo: JobPhoto;
  bytes: Uint8Array<ArrayBuffer>;
  /** It waits for its next try; otherwise it is on its way. */
  failed: boolean;
  attempts: number;
}

/**
 * Photos that the phone couldn't keep, as when its memory is full: they are sent from where they were taken, for
 * as long as that page is open.
 */
export class DirectUploads {
  readonly waiting = sharedValue<readonly DirectUpload[]>([]);
  private isOpen = true;

  constructor(
    private readonly send: (path: string, bytes: Uint8Array<ArrayBuffer>) => Promise<void>,
    /** Also told of a photo that arrives after the page was closed. */
    private readonly onSent: (photo: JobPhoto) => void = () => {},
  ) {}

  add(photo: JobPhoto, bytes: Uint8Array<ArrayBuffer>): void {
    this.waiting.set([...this.waiting.get(), { photo, bytes, failed: false, attempts: 0 }]);
    void this.upload(photo);
  }

  retry(photo: JobPhoto): void {
    if (!this.find(photo)?.failed) return;
    this.change(photo, { failed: false });
    void this.upload(photo);
  }

  remove(photo: JobPhoto): void {
    this.waiting.set(this.waiting.get().filter((one) => one.photo.yol !== photo.yol));
  }

  open(): void {
    this.isOpen = true;
  }
  close(): void {
    this.isOpen = false;
  }

  private find(photo: JobPhoto): DirectUpload | undefined {
    return this.waiting.get().find((one) => one.photo.yol === photo.yol);
  }

  private change(photo: JobPhoto, changes: Partial<DirectUpload>): void {
    this.waiting.set(
      this.waiting.get().map((one) => (one.photo.yol === photo.yol ? { ...one, ...changes } : one)),
    );
  }

  private async upload(photo: JobPhoto): Promise<void> {
    const { bytes, attempts } = this.find(photo)!;
    try {
      await this.send(photo.yol, bytes);
    } catch (error) {
      console.error(`Fotoğraf yüklenemedi (${photo.yol}): `, error);
      this.change(photo, { failed: true, attempts: attempts + 1 });
      if (attempts + 1 < mostAttempts) setTimeout(() => this.isOpen && this.retry(photo), betweenAttempts);
      return;
    }
    this.remove(photo);
    this.onSent(photo);
  }
}
