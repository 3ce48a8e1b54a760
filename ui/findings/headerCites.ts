import { type Citation, citationsOf } from '#model/citation.ts';
import { QW409_1, QW409_4, QW461_9 } from '#model/qualification/asme/clauses.ts';
import { K_CITATION } from '#model/wps/processes.ts';
import type { Regime } from '#model/wps/wps.ts';
import { C_CURRENT, C_HEAT, C_POSITIONS } from '#model/wpsrules/iso15614/clauses.ts';

const ISO_TR_18491 = citationsOf('ISO-TR18491')(
  '',
  'ISO/TR 18491 · Ark enerjisi E [kJ/mm] = gerilim U [V] × akım I [A] × 60 / ilerleme hızı v [mm/dk] / 1000. Darbeli veya dalga biçimi kontrollü proseslerde anlık enerji ya da anlık güç ölçümüyle hesaplanır.',
  'ISO/TR 18491 · Arc energy E [kJ/mm] = voltage U [V] × current I [A] × 60 / travel speed v [mm/min] / 1000. For pulsed or waveform-controlled processes it is calculated from instantaneous energy or instantaneous power.',
);
const ISO_6947 = citationsOf('ISO6947')(
  '',
  'ISO 6947 · Kaynak pozisyonları: PA yatay oluk; PB yatay köşe; PC korniş; PD tavan köşe; PE tavan; PF düşey yukarı; PG düşey aşağı; PH boru, düşey yukarı; PJ boru, düşey aşağı; H-L045 ve J-L045 45° eğik boru, yukarı ve aşağı.',
  'ISO 6947 · Welding positions: PA flat; PB horizontal-vertical; PC horizontal; PD horizontal-overhead; PE overhead; PF vertical up; PG vertical down; PH pipe, vertical up; PJ pipe, vertical down; H-L045 and J-L045 45° inclined pipe, upward and downward.',
);

type HeaderCites = Record<'heat' | 'polarity' | 'position', readonly Citation[]>;

const ISO: HeaderCites = {
  heat: [ISO_TR_18491, K_CITATION, C_HEAT],
  polarity: [C_CURRENT],
  position: [ISO_6947, C_POSITIONS],
};
const ASME: HeaderCites = { heat: [QW409_1], polarity: [QW409_4], position: [QW461_9] };

/** What the standards say about fields of a procedure's form, whatever stands in them. */
export const headerCites = (regime: Regime): HeaderCites => (regime === 'ISO' ? ISO : ASME);
