// Roles of the LAN: what each may do in every module.
import type { LanRole } from '#bridge/lanAdmin.ts';
import { isRecord } from '#model/read.ts';
import { ACTIONS, type Action, MODULES, type Module, type PermissionSet } from '#model/sync/modules.ts';

/**
 * Each module gets a copy of the list by spreading, so changing one module's rights leaves the
 * other modules and the list passed in as they were.
 */
const everywhere = (actions: readonly Action[]): PermissionSet =>
  Object.fromEntries(MODULES.map((module) => [module, [...actions]]));

/** Every action on every module. */
export const everything = (): PermissionSet => everywhere(ACTIONS);

/** The only role that manages users, roles and devices. */
const ADMIN_ROLE = 'yonetici';

// biome-ignore format: one line is one printed row
export const DEFAULT_ROLES: readonly LanRole[] = [
  { id: ADMIN_ROLE, name: 'Yönetici', perms: everything(), admin: true, builtin: true },
  { id: 'kalite', name: 'Kalite / QC', perms: everything(), builtin: true },
  { id: 'muhendis', name: 'Mühendis', builtin: true, perms: {
    weldlog:     ['view', 'add', 'edit', 'delete'],
    welders:     ['view', 'add', 'edit'],
    inspection:  ['view', 'add', 'edit'],
    field:       ['view', 'add', 'edit', 'delete'],
    tank:        ['view', 'add', 'edit', 'delete'],
    attachments: ['view', 'add', 'delete'],
  } },
  { id: 'saha', name: 'Saha', builtin: true, perms: {
    weldlog:     ['view', 'add', 'edit'],
    welders:     ['view'],
    inspection:  ['view', 'add', 'edit'],
    field:       ['view', 'add', 'edit', 'delete'],
    tank:        ['view', 'edit'],
    attachments: ['view', 'add'],
  } },
  { id: 'izleyici', name: 'İzleyici', perms: everywhere(['view']), builtin: true },
];

/**
 * No role, or no entry for the module, gives undefined, which the comparison turns into false. The
 * `admin` flag is not read here: the administrator passes because the perms list each action.
 */
export const can = (role: Pick<LanRole, 'perms'> | undefined, module: Module, action: Action): boolean =>
  role?.perms[module]?.includes(action) === true;

/** Undefined for what is no role. */
export function normalizeRole(raw: unknown): LanRole | undefined {
  // `\w` covers ASCII alone, so "saha" passes, while "müdür", an empty id or one of 33 characters
  // makes the whole entry no role.
  if (!isRecord(raw) || typeof raw.id !== 'string' || !/^[\w-]{1,32}$/.test(raw.id)) return undefined;
  const stored = isRecord(raw.perms) ? raw.perms : {};
  // Goes by MODULES and ACTIONS, not by what is stored: unknown names and duplicates fall away,
  // and the actions get their fixed order. A module without a list gets no entry, which `can`
  // reads as no right.
  const perms = MODULES.flatMap((module) => {
    const allowed = stored[module];
    return Array.isArray(allowed) ? [[module, ACTIONS.filter((action) => allowed.includes(action))]] : [];
  });
  return {
    id: raw.id,
    name: (typeof raw.name === 'string' && raw.name.trim().slice(0, 60)) || raw.id,
    perms: Object.fromEntries(perms),
    ...(raw.admin === true && { admin: true }),
    ...(raw.builtin === true && { builtin: true }),
  };
}

/** Stored roles, with the built-in ones that are missing. */
export function readRoles(stored: unknown): LanRole[] {
  // Anything but an array counts as no roles, and the result is then the defaults alone.
  const roles = (Array.isArray(stored) ? stored : []).map(normalizeRole).filter((role) => role !== undefined);
  const missing = DEFAULT_ROLES.filter(({ id }) => !roles.some((role) => role.id === id));
  // Cloned because DEFAULT_ROLES is shared: a caller may change what it gets.
  return [...roles, ...structuredClone(missing)];
}

/** The roles as an administrator wants them. Fails when a built-in one is missing. */
export function settledRoles(wanted: readonly unknown[]): LanRole[] {
  const roles = wanted.map(normalizeRole).filter((role) => role !== undefined);
  const missing = DEFAULT_ROLES.find(({ id }) => !roles.some((role) => role.id === id));
  if (missing) throw new Error(`Hazır rol silinemez: ${missing.name}`);
  // The flags are worked out from the id, and those in `wanted` are dropped: a role of another id
  // that asks for `admin: true` does not get it. The administrator's role gets all rights back,
  // whatever was asked.
  return roles.map(({ id, name, perms }) => ({
    id,
    name,
    perms: id === ADMIN_ROLE ? everything() : perms,
    ...(id === ADMIN_ROLE && { admin: true }),
    ...(DEFAULT_ROLES.some((role) => role.id === id) && { builtin: true }),
  }));
}
