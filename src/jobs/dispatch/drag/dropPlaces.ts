import { type RefObject, useEffect, useRef } from 'react';
import { sharedValue, useSharedValue } from '#/kit/sharedValue';
import type { AppointmentRecord } from '#/model/appointment';

export interface Point {
  x: number;
  y: number;
}

interface DropPlace {
  accepts(job: AppointmentRecord): boolean;
  /** The point is where the pointer let go, in the window. */
  drop(job: AppointmentRecord, point: Point): void;
}

const places = new Map<Element, DropPlace>();
/** Under the pointer, and ready to take what it carries. */
const hovered = sharedValue<Element | undefined>(undefined);

function placeAt({ x, y }: Point, job: AppointmentRecord): Element | undefined {
  return document.elementsFromPoint(x, y).find((element) => places.get(element)?.accepts(job));
}

export const hoverAt = (point: Point, job: AppointmentRecord) => hovered.set(placeAt(point, job));
export const endHover = () => hovered.set(undefined);

export function dropAt(point: Point, job: AppointmentRecord): void {
  const place = placeAt(point, job);
  if (place) places.get(place)!.drop(job, point);
}

/** Makes an element take jobs that are dragged onto it. Says whether one hovers over it. */
export function useDropPlace(element: RefObject<Element | null>, place: DropPlace): boolean {
  const latest = useRef(place);
  useEffect(() => {
    latest.current = place;
  });
  useEffect(() => {
    const target = element.current!;
    places.set(target, {
      accepts: (job) => latest.current.accepts(job),
      drop: (job, point) => latest.current.drop(job, point),
    });
    return () => void places.delete(target);
  }, [element]);
  return useSharedValue(hovered) === element.current && element.current !== null;
}
