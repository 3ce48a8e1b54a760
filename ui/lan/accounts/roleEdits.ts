import type { LanRole } from '#bridge/lanAdmin.ts';
import { ACTIONS, type Action, MODULES, type Module } from '#model/sync/modules.ts';

/** What a new role is known by. Other letters than these would have to be written in some way in its files. */
function idOf(name: string, count: number): string {
  const id = name
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
    .slice(0, 24);
  return id || `rol-${count}`;
}

/** A new role may look at everything. One with the same id stays as it is. */
export function addedRole(roles: LanRole[], name: string): { roles: LanRole[]; id: string } {
  const id = idOf(name, roles.length);
  if (roles.some((role) => role.id === id)) return { roles, id };
  const perms = Object.fromEntries(MODULES.map((module) => [module, ['view' as const]]));
  return { roles: [...roles, { id, name, perms }], id };
}

/** In the order in which the server keeps the actions, so that a tick set and taken away leaves no change. */
export function toggled(role: LanRole, module: Module, action: Action): LanRole {
  const allowed = role.perms[module] ?? [];
  const isOn = allowed.includes(action);
  const next = ACTIONS.filter((one) => (one === action ? !isOn : allowed.includes(one)));
  return { ...role, perms: { ...role.perms, [module]: next } };
}

/** Records begin empty there, and are filled in by edits. */
const FILLED_IN: readonly Module[] = ['weldlog', 'welders', 'inspection', 'field'];

/** Where the role adds records that it can't fill in. */
export const addsInVain = ({ perms, admin }: LanRole): Module[] =>
  FILLED_IN.filter((module) => !admin && perms[module]?.includes('add') && !perms[module].includes('edit'));
