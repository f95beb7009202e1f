/** Milliseconds for which a code counts as still the same piece. */
const pause = 1500;

/** A camera tells the same code many times a second; held on for longer it means one more piece. */
export function repeatGuard() {
  let last: { code: string; at: number } | undefined;
  return (code: string, now: number): boolean => {
    if (last?.code === code && now - last.at < pause) return false;
    last = { code, at: now };
    return true;
  };
}
