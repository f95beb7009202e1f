import { type PointerEvent, useCallback, useLayoutEffect, useRef, useState } from 'react';
import { paintSignatureStrokes } from '#/kit/signature/paintSignatureStrokes';
import type { Point, Strokes } from '#/kit/signature/strokes';
import styles from './SignaturePad.module.css';

interface SignaturePadProps {
  strokes: Strokes;
  /** After each stroke. */
  onChange: (strokes: Strokes) => void;
  hint: string;
}

/** White paper to sign on with a finger. What is being drawn is painted without redrawing the page. */
export function SignaturePad({ strokes, onChange, hint }: SignaturePadProps) {
  const paper = useRef<HTMLCanvasElement>(null);
  const finger = useRef<{ id: number; points: Point[] }>(null);
  const [isDrawing, setDrawing] = useState(false);

  const paint = useCallback(() => {
    const drawn = finger.current ? [...strokes, finger.current.points] : strokes;
    if (paper.current) paintPaper(paper.current, drawn);
  }, [strokes]);

  useLayoutEffect(() => {
    paint();
    const resized = new ResizeObserver(paint);
    resized.observe(paper.current!);
    return () => resized.disconnect();
  }, [paint]);

  function touch(event: PointerEvent<HTMLCanvasElement>) {
    // A hand that rests on the glass doesn't write.
    if (finger.current || event.button !== 0) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    finger.current = { id: event.pointerId, points: pointsOf(event) };
    setDrawing(true);
    paint();
  }
  function draw(event: PointerEvent<HTMLCanvasElement>) {
    if (finger.current?.id !== event.pointerId) return;
    finger.current.points.push(...pointsOf(event));
    paint();
  }
  function lift(event: PointerEvent<HTMLCanvasElement>) {
    if (finger.current?.id !== event.pointerId) return;
    const { points } = finger.current;
    finger.current = null;
    setDrawing(false);
    onChange([...strokes, points]);
  }

  return (
    <div className={styles.pad}>
      <canvas
        ref={paper}
        className={styles.paper}
        role="img"
        aria-label={hint}
        onPointerDown={touch}
        onPointerMove={draw}
        onLostPointerCapture={lift}
      />
      {strokes.length === 0 && !isDrawing && (
        <span className={styles.hint} aria-hidden>
          {hint}
        </span>
      )}
    </div>
  );
}

/** A quick finger moves several times between two pictures; without those points its curves turn into corners. */
function pointsOf({ currentTarget, nativeEvent }: PointerEvent<HTMLCanvasElement>): Point[] {
  const { left, top } = currentTarget.getBoundingClientRect();
  const moves = nativeEvent.getCoalescedEvents?.() ?? [];
  return (moves.length > 0 ? moves : [nativeEvent]).map(({ clientX, clientY }) => ({
    x: clientX - left,
    y: clientY - top,
  }));
}

function paintPaper(paper: HTMLCanvasElement, strokes: Strokes): void {
  const sharpness = window.devicePixelRatio;
  // Setting the size also wipes the paper.
  paper.width = Math.round(paper.clientWidth * sharpness);
  paper.height = Math.round(paper.clientHeight * sharpness);
  const context = paper.getContext('2d')!;
  context.scale(sharpness, sharpness);
  paintSignatureStrokes(context, strokes);
}
