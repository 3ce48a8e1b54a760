// An opening or a patch while its dialog is open. Nothing of it reaches the tank before it is saved.
import { useState } from 'react';
import { type Change, changed } from '#model/change.ts';
import { deepEqual } from '#model/deepEqual.ts';
import { normalizeOpening, type TankOpening } from '#model/tank/record/opening.ts';
import { type BottomPatch, bottomPatches, normalizePatch, type ShellPatch } from '#model/tank/record/patches.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import type { TankView } from '#model/weldlog/tankViews.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { textsNow } from '#ui/text/texts.ts';
import { newBottomPatch, newOpening, newPatch } from './newParts.ts';
import { PART } from './texts.ts';

interface Parts {
  openings: TankOpening;
  patches: ShellPatch;
  bottomPatches: BottomPatch;
}
type ListName = keyof Parts;

interface Kind<Part> {
  make(tank: TankDefinition): Part;
  /** The part as the tank would have it after the next start. */
  read(part: Part): Part | undefined;
  /** Two of them may bear the same tag. */
  sharesTags?: true;
}
const KINDS: { readonly [Name in ListName]: Kind<Parts[Name]> } = {
  openings: { make: newOpening, read: (part) => normalizeOpening(part, 0) },
  patches: { make: newPatch, read: (part) => normalizePatch(part, 0) },
  bottomPatches: { make: newBottomPatch, read: (part) => bottomPatches([part])?.[0], sharesTags: true },
};

const partsOf = <Name extends ListName>(tank: TankDefinition, name: Name) =>
  (tank[name] ?? []) as unknown as readonly Parts[Name][];

/** The tank's parts with this one among them, in its old place if it has one. */
export const withPart = <Part extends { id: string }>(parts: readonly Part[], part: Part): readonly Part[] =>
  parts.some(({ id }) => id === part.id) ? parts.map((one) => (one.id === part.id ? part : one)) : [...parts, part];

/** What a user has changed of a part, over what others have made of it meanwhile. */
function carriedOver<Part extends object>(part: Part, opened: Part, now: Part): Part {
  const names = Object.keys({ ...opened, ...part }) as (keyof Part)[];
  const change = names.filter((name) => part[name] !== opened[name]).map((name) => [name, part[name]]);
  return changed(now, Object.fromEntries(change));
}

const tagKey = (tag: string) => tag.trim().toUpperCase();

/** The part with that id, or a new one. */
export function useTankPart<Name extends ListName>(view: TankView, name: Name, id: string | undefined) {
  type Part = Parts[Name];
  const kind: Kind<Part> = KINDS[name];
  const [{ projectId, tankId, stored, opened }] = useState(() => {
    const stored = partsOf(view.tank, name).find((one) => one.id === id);
    return { projectId: view.id, tankId: view.tank.id, stored, opened: stored ?? kind.make(view.tank) };
  });
  const [part, setPart] = useState(opened);
  const patch = (change: Change<Part>) => setPart((now) => changed(now, change));

  const key = tagKey(part.tag);
  const others = kind.sharesTags ? [] : partsOf(view.tank, name).filter((one) => one.id !== part.id);
  const isUsed = others.some(({ tag }) => tagKey(tag) === key);
  /** What would be read otherwise can't be stored. The tag is judged by itself. */
  const numbers: Part = { ...part, tag: '-' };
  const read = kind.read(numbers);
  const isBad = (member: keyof Part) => !deepEqual(read?.[member], numbers[member]);

  /** One undo step. True when the tank is as it was asked for; else the user has been told why not. */
  function edit(change: (parts: readonly Part[]) => readonly Part[]): boolean {
    let isThere = false;
    let isSame = false;
    const isTaken = useWeldLog.getState().changeTank(projectId, tankId, (now) => {
      isThere = true;
      const parts = partsOf(now.tank, name);
      const next = change(parts);
      isSame = next.length === parts.length && next.every((one, at) => one === parts[at]);
      return isSame ? now : { ...now, tank: { ...now.tank, [name]: next } };
    });
    if (!isThere) showToast(textsNow(PART).tankGone, true);
    return isTaken || isSame;
  }
  return {
    part,
    /** The part as the tank had it when the dialog was opened. Undefined: it is new. */
    stored,
    patch,
    /** Why its tag can't be taken. */
    tagProblem: key === '' ? ('noTag' as const) : isUsed ? ('tagUsed' as const) : undefined,
    isBad,
    /** All its numbers can be stored. */
    isSound: deepEqual(read, numbers),
    /** What the `LiveNumber` of a member needs. */
    number: (member: keyof Part) => ({
      value: part[member] as number,
      invalid: isBad(member),
      onChange: (next: number) => patch({ [member]: next } as Change<Part>),
    }),
    save: () =>
      edit((parts) => {
        const ready: Part = { ...part, tag: part.tag.trim() };
        const now = parts.find((one) => one.id === part.id);
        return withPart(parts, now ? carriedOver(ready, opened, now) : ready);
      }),
    remove: () => edit((parts) => parts.filter((one) => one.id !== part.id)),
  };
}

/** What every such dialog knows of its part. */
export interface OpenPart {
  part: { tag: string };
  stored: { tag: string } | undefined;
  tagProblem: 'noTag' | 'tagUsed' | undefined;
  isSound: boolean;
  patch(change: { tag: string }): void;
  save(): boolean;
  remove(): boolean;
}
