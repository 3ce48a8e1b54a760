/*
 * Checks the edits made to roles: the id a new role gets, the switching of a single permission,
 * and the search for roles that may add but not edit.
 */
import { expect, test } from 'vitest';
import type { LanRole } from '#bridge/lanAdmin.ts';
import { addedRole, addsInVain, toggled } from './roleEdits.ts';

const roles: LanRole[] = ['yonetici', 'saha'].map((id) => ({ id, name: id, perms: {} }));

// Each ü in `Müdür` turns into a hyphen. Nothing is left of `Çığ`, so its id is `rol-` with the
// number of roles there are, here 2.
test.each([
  ['Kalite Kontrol', 'kalite-kontrol'],
  ['Müdür', 'm-d-r'],
  ['Çığ', 'rol-2'],
])('%s is added as %s', (name, id) => {
  const added = addedRole(roles, name);
  expect([added.id, added.roles.at(-1)]).toEqual([
    id,
    expect.objectContaining({ id, name, perms: expect.objectContaining({ tank: ['view'], attachments: ['view'] }) }),
  ]);
});

test('a role that exists stays as it is', () => {
  // `toBe` asks for the very same array, not an equal copy.
  expect(addedRole(roles, 'Saha').roles).toBe(roles);
});

test('a tick set and taken away leaves no change', () => {
  const role: LanRole = { id: 'a', name: 'A', perms: { field: ['view', 'delete'] } };
  const ticked = toggled(role, 'field', 'add');
  expect(ticked.perms.field).toEqual(['view', 'add', 'delete']);
  expect(toggled(ticked, 'field', 'add')).toEqual(role);
});

test('a role that adds empty records it can’t fill in is noticed', () => {
  const perms: LanRole['perms'] = { weldlog: ['view', 'add'], field: ['add', 'edit'], attachments: ['view', 'add'] };
  // `field` has `edit` as well, and `attachments` isn't among the modules whose records begin
  // empty.
  expect(addsInVain({ id: 'a', name: 'A', perms })).toEqual(['weldlog']);
});
