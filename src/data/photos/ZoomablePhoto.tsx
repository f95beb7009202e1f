import { type MouseEvent, type PointerEvent, useRef, useState, type WheelEvent } from 'react';
import { PhotoImage } from '#/data/photos/PhotoImage';
import type { PhotoBytes } from '#/data/photos/usePhotoBytes';
import { moveView, toggleZoom, wholeView } from '#/data/photos/zoomedView';
import styles from './ZoomablePhoto.module.css';

interface Point {
  x: number;
  y: number;
}

/** The whole photo; two fingers, two taps or the wheel enlarge it. */
export function ZoomablePhoto({ bytes, label }: { bytes: PhotoBytes; label: string }) {
  const [view, setView] = useState(wholeView);
  const fingers = useRef(new Map<number, Point>());

  function move(event: PointerEvent<HTMLElement>) {
    const before = [...fingers.current.values()];
    if (!fingers.current.has(event.pointerId)) return;
    const frame = event.currentTarget.getBoundingClientRect();
    fingers.current.set(event.pointerId, fromMiddle(event));
    const after = [...fingers.current.values()];
    const factor = before.length > 1 ? spread(after) / spread(before) : 1;
    setView((last) => moveView(last, { from: middleOf(before), to: middleOf(after), factor }, frame));
  }
  const lift = (event: PointerEvent) => fingers.current.delete(event.pointerId);

  function turnWheel(event: WheelEvent<HTMLElement>) {
    const at = fromMiddle(event);
    const frame = event.currentTarget.getBoundingClientRect();
    const factor = event.deltaY < 0 ? 1.2 : 1 / 1.2;
    setView((last) => moveView(last, { from: at, to: at, factor }, frame));
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only looks closer; the photo has its label
    <div
      className={styles.frame}
      onPointerDown={(event) => fingers.current.set(event.pointerId, fromMiddle(event))}
      onPointerMove={move}
      onPointerUp={lift}
      onPointerCancel={lift}
      onPointerLeave={lift}
      onWheel={turnWheel}
      onDoubleClick={(event) => {
        const frame = event.currentTarget.getBoundingClientRect();
        setView(toggleZoom(view, fromMiddle(event), frame));
      }}
    >
      <div
        className={styles.moved}
        style={{ transform: `translate(${view.x}px, ${view.y}px) scale(${view.scale})` }}
      >
        <PhotoImage bytes={bytes} label={label} className={styles.photo} />
      </div>
    </div>
  );
}

function fromMiddle({ currentTarget, clientX, clientY }: MouseEvent<HTMLElement>): Point {
  const { left, top, width, height } = currentTarget.getBoundingClientRect();
  return { x: clientX - left - width / 2, y: clientY - top - height / 2 };
}

const middleOf = (points: Point[]): Point => ({
  x: points.reduce((sum, { x }) => sum + x, 0) / points.length,
  y: points.reduce((sum, { y }) => sum + y, 0) / points.length,
});

const spread = ([a, b]: Point[]) => Math.max(1, Math.hypot(a!.x - b!.x, a!.y - b!.y));
