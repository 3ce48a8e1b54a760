// What the ready-made pipe joints to ASME B31.3 share: the root is welded by GTAW, the rest by SMAW.

export const ASME = {
  category: 'pipe',
  badge: 'ASME IX · B31.3',
  standard: 'AWSA2.4',
  units: 'mm',
} as const;

/** A girth weld that can be reached from outside only. */
export const GIRTH = {
  type: 'BW',
  weldType: 'V',
  position: '6G',
  layers: 'multi',
  sides: 'single',
  penetration: 'full',
  backing: 'no',
  rootGouging: 'no',
} as const;

export const STRINGER = { bead: 'stringer', electrodes: 'single', backGouging: 'Yok' } as const;
export const CERIATED = { type: 'WC20', dia: '2.4' };
export const ARGON = { shielding: 'Argon %99,99 (GTAW)', shieldingName: 'Ar', flow: '8-12' };

export const carbonFiller = (size: string) => ({
  designation: 'SFA 5.18 ER70S-2 (GTAW) · SFA 5.1 E7018 (SMAW)',
  size,
  fNo: '6 / 4',
  aNo: '1',
});
export const carbonPipe = (thickness: string, diameter: string, size = '') => ({
  designation: `ASTM A106 Gr.B${size}`,
  group: 'P1 Gr1',
  reMax: '240',
  product: 'Boru (T)',
  thickness,
  diameter,
});

export const PLAIN = { impactRequired: false, hardnessRequired: false, pwht: false } as const;
export const COMBINED = 'F6 (GTAW) + F4 (SMAW) birleşik prosedür: her proses kendi PQR kapsamında (QW-200.4)';
