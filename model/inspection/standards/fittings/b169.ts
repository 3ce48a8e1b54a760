import { generalChecks } from '../../check/generalChecks.ts';
import { T } from '../../check/inputs.ts';
import type { StandardDef } from '../../check/standardDef.ts';
import { b169Checks } from './b169Checks.ts';
import { B169_CONTEXT } from './b169Context.ts';
import { B169_TABLES } from './b169Tables.ts';
import { b1611Checks } from './b1611Checks.ts';
import { B1611_T4, B1611_T5, B1611_T6 } from './b1611Tables.ts';
import { b1625Checks } from './b1625Checks.ts';

/** Three standards in one: the context tells which of them applies. */
export const ASME_B16_9_11_25: StandardDef = {
  id: 'b16.9',
  code: 'ASME B16.9 / B16.11 / B16.25',
  title: T(
    'Alın kaynaklı ve dövme (soket / dişli) fittingler, alın kaynak uçları',
    'Butt-welding and forged (socket-weld / threaded) fittings, butt-welding ends',
  ),
  edition: 'B16.9-2018 / B16.11-1996 / B16.25-2022',
  regime: 'ASME',
  families: ['fitting'],
  status: 'partial',
  pdf: 'ASME B16.9.pdf',
  scope: T(
    'B16.9 Tablo 11-1 toleransları, Tablo 8-1 ağzı, Şekil 8-1 zarfı; B16.25 uç ağzı, A ve C; B16.11 Tablo 4 / 5 / 6 ve 7.1 (1996 baskısı — güncel 2021 değil; dişli ana ölçülerde tolerans yok).',
    'B16.9 Table 11-1 tolerances, Table 8-1 bevel, Fig. 8-1 envelope; B16.25 end bevel, A and C; B16.11 Tables 4 / 5 / 6 and 7.1 (1996 edition — not the current 2021; no tolerances on threaded main dimensions).',
  ),
  context: B169_CONTEXT,
  checks: [...b169Checks, ...b1625Checks, ...b1611Checks, ...generalChecks({ markingRef: 'B16.9 §4 / B16.11 §4' })],
  tables: {
    ...B169_TABLES,
    'b1611-table-4': B1611_T4,
    'b1611-table-5': B1611_T5,
    'b1611-table-6': B1611_T6,
  },
};
