import { type RefObject, useEffect, useRef } from 'react';
import { sharedValue, useSharedValue } from '#/kit/sharedValue';
import type { AppointmentRecord } from '#/model/appointment';

export interface Point {
  x: number;
  y: number;
}

/** Where the pointer let go, in the window. */
export interface LetGo extends Point {
  /** How far that is from where it took the job, also when what lies below was scrolled. */
  way: Point;
  /** What it was taken from. */
  source: Element;
}

interface DropPlace {
  accepts(job: AppointmentRecord): boolean;
  /** False when the job stays as it is. */
  drop(job: AppointmentRecord, letGo: LetGo): boolean;
}

/** In pixels. */
const slip = 12;

const places = new Map<Element, DropPlace>();
/** Under the pointer, and ready to take what it carries. */
const hovered = sharedValue<Element | undefined>(undefined);

function placeAt({ x, y }: Point, job: AppointmentRecord): Element | undefined {
  return document.elementsFromPoint(x, y).find((element) => places.get(element)?.accepts(job));
}

export const hoverAt = (point: Point, job: AppointmentRecord) => hovered.set(placeAt(point, job));
export const endHover = () => hovered.set(undefined);

/** False when it was no more than a slip of the hand. */
export function dropAt(letGo: LetGo, job: AppointmentRecord): boolean {
  if (Math.hypot(letGo.way.x, letGo.way.y) <= slip) return false;
  const place = placeAt(letGo, job);
  return !place || places.get(place)!.drop(job, letGo);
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
      drop: (job, letGo) => latest.current.drop(job, letGo),
    });
    return () => void places.delete(target);
  }, [element]);
  return useSharedValue(hovered) === element.current && element.current !== null;
}
