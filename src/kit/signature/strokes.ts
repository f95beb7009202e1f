/** In pixels from the pad's top left corner; a finger may leave the pad. */
export interface Point {
  x: number;
  y: number;
}
/** What a finger drew between touching and leaving the pad: one point at least. */
export type Stroke = readonly Point[];
export type Strokes = readonly Stroke[];

const fewestPoints = 8;

/** A slip of the finger is no signature. */
export const isSigned = (strokes: Strokes) =>
  strokes.reduce((points, stroke) => points + stroke.length, 0) >= fewestPoints;
