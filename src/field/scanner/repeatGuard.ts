/** A camera tells the same code many times a second; held on for longer it means one more piece. */
export function repeatGuard(pause = 1500) {
  let last: { code: string; at: number } | undefined;
  return (code: string, now: number): boolean => {
    if (last?.code === code && now - last.at < pause) return false;
    last = { code, at: now };
    return true;
  };
}
