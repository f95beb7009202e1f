import { limits } from '#cloud/local/limits';

/** What waits for all clients together, in characters. Whoever isn't signed in shares the name "" with all like him. */
export class Unread {
  private size = 0;
  private readonly sizes = new Map<string, number>();

  get isFull(): boolean {
    return this.size >= limits.unreadByAll;
  }

  add(person: string, size: number): void {
    this.size += size;
    const own = (this.sizes.get(person) ?? 0) + size;
    if (own > 0) this.sizes.set(person, own);
    else this.sizes.delete(person);
  }

  /** When there is no room left, whoever fills it waits, and nobody else. */
  mayAsk(person: string): boolean {
    return !this.isFull || (this.sizes.get(person) ?? 0) < limits.unreadByAll / this.sizes.size;
  }
}
