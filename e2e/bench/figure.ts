export interface Figure {
  what: string;
  value: number;
  unit: 'ms' | 'MB' | 'KB' | 'times';
  /** At most. Without one it is only there to be compared with itself. */
  goal?: number | undefined;
}

/** On a busy machine everything takes long; the figures say so, not a failure. */
export const patience = 180_000;

export const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)]!;

export async function repeat(times: number, measureOne: () => Promise<number>): Promise<number[]> {
  const values: number[] = [];
  while (values.length < times) values.push(await measureOne());
  return values;
}
