/*
 * Turns what the pointer does on the sheet above a drawing into calls to the host: cards on
 * hovering, presses, edits, menus, dragged films and openings, and welds dropped on seams. Each
 * event is converted to a point of the drawing, where thingAt looks for a thing. A press on
 * something movable drags it, and any other press pans. Hovered and dragged things are also
 * returned as state, so that the drawing can show them.
 */
import { type DragEvent, type MouseEvent, type PointerEvent, useEffect, useRef, useState } from 'react';
import type { Vec } from '#model/geometry/geometry.ts';
import type { DragTarget } from '#model/tank/drag/openingDrag.ts';
import type { Point } from '#model/tank/plates/tankLayout.ts';
import { followClick } from '#ui/stage/doubleClick.ts';
import { type DragGesture, followDrag } from '#ui/stage/dragGesture.ts';
import { thingAt } from '../glyphs/hit.ts';
import { positionAt } from '../glyphs/markPlace.ts';
import { type Scale, turned } from '../glyphs/scale.ts';
import type { MarkThing, OpeningThing, Thing } from '../glyphs/thing.ts';
import { lodOf } from '../look/lod.ts';
import type { ZoomPan } from '../zoom/ZoomPan.ts';
import { cardSide, edit, hover, openMenu, press } from './acts.ts';
import { type HoverAnchor, type TankHandlers, WELD_DRAG } from './inputs.ts';

/** What is being dragged, as it is shown meanwhile. */
export type Dragged = { thing: MarkThing; position: number } | { thing: OpeningThing; at: Point; target: DragTarget };

export interface OpeningDrags {
  /** Where the opening comes to lie; undefined where it can't. */
  target(point: Point, snap: boolean): DragTarget | undefined;
  /** Where it is shown meanwhile. */
  shownAt(point: Point, target: DragTarget): Point;
}

interface Surroundings {
  handlers: TankHandlers;
  /** The things that answer to the pointer. */
  things: readonly Thing[];
  scale: Scale | undefined;
  pan: ZoomPan;
  openings: OpeningDrags;
  /** The keyboard goes on from there. */
  pressed(id: string): void;
}

/** The handlers of the transparent sheet above the drawing, which alone feels the pointer. */
export function usePointer({ handlers, things, scale, pan, openings, pressed }: Surroundings) {
  const [pointed, setPointed] = useState<string>();
  const [dragged, setDragged] = useState<Dragged>();
  const [isPanning, setPanning] = useState(false);
  // Kept beside the state because several events may arrive before the next render, and each has
  // to know what the one before it reported.
  const last = useRef<Thing>(undefined);
  // Callbacks that run later, such as the end of a drag, a second click or the unmounting, read
  // the handlers from here and get the latest ones.
  const host = useRef(handlers);
  useEffect(() => {
    host.current = handlers;
  });
  // The card of a thing doesn't outlive the drawing.
  useEffect(() => () => void (last.current && hover(host.current, last.current)), []);

  const pointOf = ({ clientX, clientY }: MouseEvent | globalThis.PointerEvent, sheet: Element): Vec => {
    const { left, top } = sheet.getBoundingClientRect();
    // From the window to the sheet, from there through the pan to the drawing, and last turned
    // over where y runs upwards.
    return turned(scale?.top, pan.pointAt({ x: clientX - left, y: clientY - top }));
  };
  // Takes k from the viewport as it is now instead of from the scale. Before there is a scale,
  // nothing is found.
  const find = (event: MouseEvent, isMeant?: (thing: Thing) => boolean) =>
    scale && thingAt(things, pointOf(event, event.currentTarget), { ...scale, k: pan.viewport.k }, isMeant);

  /** Tells the host what the pointer, or the keyboard, is at. */
  function pointAt(thing: Thing | undefined, anchor?: Pick<HoverAnchor, 'x' | 'y'>): void {
    if (!thing && !last.current) return;
    // From seam A to plate B the host hears that A is left and then that B is entered. Further
    // moves on B are silent, but on a seam each one is passed on with its new anchor.
    const isNew = last.current?.id !== thing?.id;
    if (last.current && isNew) hover(handlers, last.current);
    if (thing && anchor && (isNew || thing.kind === 'seam')) {
      const lod = thing.kind === 'seam' ? { lod: lodOf(pan.viewport.k) } : {};
      hover(handlers, thing, { x: anchor.x, y: anchor.y, side: cardSide(thing), ...lod });
    }
    last.current = thing;
    setPointed(thing?.id);
  }

  function panning(from: PointerEvent): DragGesture {
    // Holds the previous position, since panBy wants the step and not the whole way: from 100 over
    // 130 to 135 it gets 30 and then 5.
    let { clientX: x, clientY: y } = from;
    const end = () => setPanning(false);
    return {
      move(event) {
        pointAt(undefined);
        setPanning(true);
        pan.panBy({ x: event.clientX - x, y: event.clientY - y });
        [x, y] = [event.clientX, event.clientY];
      },
      end,
      cancel: end,
    };
  }

  function moving(thing: MarkThing | OpeningThing, sheet: Element): DragGesture {
    // The gesture's own copy of the state. The end reads it, as the state seen by this closure
    // would still be that of the render in which the press began.
    let now: Dragged | undefined;
    const show = (next: Dragged | undefined) => {
      now = next;
      setDragged(next);
    };
    return {
      move(event) {
        pointAt(undefined);
        const point = pointOf(event, sheet);
        if (thing.kind === 'mark') return show({ thing, position: positionAt(thing, point) });
        const target = openings.target(point, event.shiftKey);
        // Where the opening can't lie, the last valid place stays shown, and letting go there puts
        // it in that place.
        return target && show({ thing, at: openings.shownAt(point, target), target });
      },
      end() {
        // Only a film has a position. After a press without any move there is nothing to report,
        // and the click does the rest.
        if (now && 'position' in now) host.current.markH?.onMove(now.thing.key, now.thing.seam, now.position);
        else if (now) host.current.openingH?.onMove(now.thing.key, now.target);
        show(undefined);
      },
      // Forgets the drag without telling the host, so the thing is shown where it was.
      cancel: () => show(undefined),
    };
  }

  /** What a press can take along: also an opening by its weld, which covers a small one. */
  function movable(thing: Thing | undefined): MarkThing | OpeningThing | undefined {
    // Films with another glyph can't be moved, and a press on them pans.
    if (thing?.kind === 'mark') return thing.glyph === 'spot' ? thing : undefined;
    const opening = thing?.kind === 'seam' ? thing.opening : thing?.kind === 'opening' ? thing.key : undefined;
    return opening === undefined
      ? undefined
      : things.find((one): one is OpeningThing => one.kind === 'opening' && one.key === opening);
  }

  const at = ({ clientX: x, clientY: y }: MouseEvent) => ({ x, y });
  const place = (event: MouseEvent) => ({ ...at(event), point: pointOf(event, event.currentTarget) });
  // While something is dragged over the sheet the browser reveals the types but not the data, so
  // the type alone decides. Other things than seams are skipped in the search.
  const droppedOn = (event: DragEvent) =>
    event.dataTransfer.types.includes(WELD_DRAG) ? find(event, ({ kind }) => kind === 'seam') : undefined;
  const dragOver = (event: DragEvent) => {
    const seam = droppedOn(event);
    setPointed(seam?.id);
    // Without this the browser refuses the drop; it thus allows one just above seams.
    if (seam) event.preventDefault();
  };

  const sheet = {
    onPointerMove: (event: PointerEvent) => {
      // With a button held down, the gesture begun by the press is in charge.
      if (event.buttons === 0) pointAt(find(event), at(event));
    },
    onPointerLeave: () => pointAt(undefined),
    onPointerDown: (event: PointerEvent) => {
      const thing = movable(find(event));
      followDrag(event, thing ? moving(thing, event.currentTarget) : panning(event));
    },
    onClick: (event: MouseEvent) => {
      const thing = find(event);
      if (!thing) return;
      pressed(thing.id);
      press(handlers, thing, place(event));
      // Their welds and panels open above the drawing, which the second click would no longer reach.
      if (thing.kind === 'seam' || thing.kind === 'plate')
        followClick(event, () => edit(host.current, thing, at(event)));
    },
    onDoubleClick: (event: MouseEvent) => {
      const thing = find(event);
      if (!thing) return;
      event.stopPropagation();
      edit(handlers, thing, at(event));
    },
    onContextMenu: (event: MouseEvent) => {
      const thing = find(event);
      if (thing) pressed(thing.id);
      // Where no menu of its own opens, the event goes on and the browser shows its menu.
      if (!thing || !openMenu(handlers, thing, place(event))) return;
      event.preventDefault();
      event.stopPropagation();
    },
    onDragEnter: dragOver,
    onDragOver: dragOver,
    onDragLeave: () => setPointed(undefined),
    onDrop: (event: DragEvent) => {
      const seam = droppedOn(event);
      const weld = event.dataTransfer.getData(WELD_DRAG);
      // Comes before the check, so the highlight also goes when the drop misses.
      setPointed(undefined);
      if (!seam) return;
      event.preventDefault();
      if (weld) handlers.seamH?.onDropWeld(seam.key, weld);
    },
  };
  return { pointed, dragged, isPanning, pointAt, sheet };
}
