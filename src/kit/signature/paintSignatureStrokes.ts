import type { Stroke, Strokes } from '#/kit/signature/strokes';

const ink = '#1C2A4A';
const penWidth = 3;

/** The pen of every signature, on the pad and in its image. */
export function paintSignatureStrokes(canvas: CanvasRenderingContext2D, strokes: Strokes): void {
  canvas.strokeStyle = ink;
  canvas.fillStyle = ink;
  canvas.lineWidth = penWidth;
  canvas.lineCap = 'round';
  canvas.lineJoin = 'round';
  for (const stroke of strokes) {
    canvas.beginPath();
    if (stroke.length === 1) {
      canvas.arc(stroke[0]!.x, stroke[0]!.y, penWidth / 2, 0, 2 * Math.PI);
      canvas.fill();
    } else {
      drawCurve(canvas, stroke);
      canvas.stroke();
    }
  }
}

/** Bends at each point and runs through the middles between them, so that quick writing has no corners. */
function drawCurve(canvas: CanvasRenderingContext2D, stroke: Stroke): void {
  const last = stroke.at(-1)!;
  canvas.moveTo(stroke[0]!.x, stroke[0]!.y);
  for (const [index, point] of stroke.entries()) {
    const before = stroke[index - 1];
    if (before)
      canvas.quadraticCurveTo(before.x, before.y, (before.x + point.x) / 2, (before.y + point.y) / 2);
  }
  canvas.lineTo(last.x, last.y);
}
