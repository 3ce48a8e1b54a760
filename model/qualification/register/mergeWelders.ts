// Welders of a list that is taken in: known ones get what they lack and their certificates, the others join the register.
import type { QualificationRecord } from '../certificate.ts';
import type { ContinuityEntry } from '../continuity.ts';
import type { WelderRecord } from '../welder.ts';

interface Merged {
  welders: WelderRecord[];
  /** New welders and new certificates. */
  added: number;
  updated: number;
}

const keyOf = ({ stamp, name }: WelderRecord) => (stamp || name).toLocaleLowerCase('tr');

export function mergeWelders(current: readonly WelderRecord[], incoming: readonly WelderRecord[]): Merged {
  const merged: Merged = { welders: [...current], added: 0, updated: 0 };
  const places = new Map<string, number>();
  const note = (welder: WelderRecord, place: number) => {
    const key = keyOf(welder);
    if (key !== '' && !places.has(key)) places.set(key, place);
  };
  current.forEach(note);
  for (const welder of incoming) {
    const place = places.get(keyOf(welder));
    const known = place === undefined ? undefined : merged.welders[place];
    if (place !== undefined && known) merged.welders[place] = mergedWelder(known, welder, merged);
    else {
      note(welder, merged.welders.length);
      merged.welders.push(welder);
      merged.added++;
    }
  }
  return merged;
}

function mergedWelder(known: WelderRecord, incoming: WelderRecord, count: Merged): WelderRecord {
  const qualifications = [...known.qualifications];
  for (const certificate of incoming.qualifications) {
    const place = qualifications.findIndex(
      ({ certNo, process }) => certNo !== '' && certNo === certificate.certNo && process === certificate.process,
    );
    const old = qualifications[place];
    if (old) {
      qualifications[place] = mergedCertificate(old, certificate);
      count.updated++;
    } else {
      qualifications.push(certificate);
      count.added++;
    }
  }
  const company = known.company || incoming.company;
  return { ...known, name: known.name || incoming.name, ...(company && { company }), qualifications };
}

function mergedCertificate(old: QualificationRecord, incoming: QualificationRecord): QualificationRecord {
  const continuity: ContinuityEntry[] = [...old.continuity];
  for (const entry of incoming.continuity)
    if (!continuity.some(({ date }) => date === entry.date)) continuity.push(entry);
  return { ...old, ...incoming, id: old.id, continuity };
}
