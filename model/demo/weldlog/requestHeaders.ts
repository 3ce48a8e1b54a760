/*
 * Supplies the header data for the examination requests of the piping and of the tank under
 * construction. Both headers start from an empty one, take the parties and signatures that they
 * share, and then add their own contract, place, material and table of methods. Later spreads win,
 * so a field set in a project's header overrides the shared one. The tables are module constants
 * handed over by reference, while everything around them is built anew on each call.
 */
import { emptyHeader, type FormMethod, type RequestHeader } from '#model/weldlog/record/requestHeader.ts';
import { DEMO_CLIENT, DEMO_COMPANY, DEMO_NDT_COMPANY, DEMO_PERSON, DEMO_PERSON_B } from '../firm.ts';

/**
 * The extents are display text and are not calculated. The 10 % for RT repeats `ndtPercent` in
 * `pipingWelds`, and PT covers the socket and branch welds that are given PT there, so a change in
 * one place must be made in the other.
 */
export const METHODS_PIPING: FormMethod[] = [
  {
    method: 'VT',
    appStd: 'ASME V Art. 9',
    acceptStd: 'ASME B31.3 Tablo 341.3.2 (Normal akışkan)',
    procedureNo: 'PRS-VT-01',
    extent: '%100',
  },
  {
    method: 'RT',
    appStd: 'ASME V Art. 2',
    acceptStd: 'ASME B31.3 Tablo 341.3.2',
    procedureNo: 'PRS-RT-01',
    extent: '%10 rastgele',
    examClass: 'Çift duvar / tek görüntü',
  },
  {
    method: 'PT',
    appStd: 'ASME V Art. 6',
    acceptStd: 'ASME B31.3 341.3.2',
    procedureNo: 'PRS-PT-01',
    extent: 'Soket / branş kaynakları',
  },
];

export const METHODS_TANK: FormMethod[] = [
  {
    method: 'VT',
    appStd: 'API 650 8.5',
    acceptStd: 'API 650 8.5.1',
    procedureNo: 'PRS-VT-02',
    extent: '%100',
  },
  {
    method: 'RT',
    appStd: 'ASME V Art. 2',
    acceptStd: 'ASME VIII Div.1 UW-51(b) (API 650 8.1.5)',
    procedureNo: 'PRS-RT-02',
    extent: 'API 650 8.1.2 nokta çekim',
  },
  {
    method: 'MT',
    appStd: 'ASME V Art. 7',
    acceptStd: 'ASME VIII Div.1 Ek 6 (API 650 8.2.4)',
    procedureNo: 'PRS-MT-01',
    extent: 'Köşe dikişleri',
  },
];

/**
 * A function and not a constant, so each header owns its signature list and changing one cannot
 * reach the other.
 */
const common = (): RequestHeader => ({
  ...emptyHeader(),
  client: DEMO_CLIENT,
  contractor: DEMO_COMPANY,
  ndtCompany: DEMO_NDT_COMPANY,
  requester: DEMO_PERSON,
  signatures: [
    { role: 'requester', name: DEMO_PERSON },
    { role: 'qc', name: DEMO_PERSON },
    { role: 'ndt', name: 'NDT Seviye 2 Operatör' },
    { role: 'client', name: DEMO_PERSON_B },
  ],
});

export const pipingHeader = (): RequestHeader => ({
  ...common(),
  contractNo: 'ÖM-2026-014',
  address: 'Demo Rafineri Sahası, Örnek OSB 1. Cadde No: 1',
  partIdent: 'Ünite 100 proses borulaması',
  testScope: 'Alın kaynakları RT, soket ve branş kaynakları PT',
  testPercentage: '%10',
  remarks: 'Filmler kaynak no + kaynakçı damgasıyla işaretlenecektir.',
  reviewedLabel: `Gözden Geçiren / Reviewed — ${DEMO_COMPANY}`,
  projectNo: 'DRP-100',
  location: 'Ünite 100 — Pipe rack',
  system: 'Proses borulaması (A1A)',
  surface: 'Taşlanmış / temiz',
  material: 'ASTM A106 Gr.B',
  methods: METHODS_PIPING,
});

/**
 * Sets neither `remarks` nor `reviewedLabel`, unlike the piping, so these two keep whatever the
 * empty header gives them.
 */
export const tankHeader = (): RequestHeader => ({
  ...common(),
  contractNo: 'ÖM-2026-015',
  address: 'Demo Rafineri Sahası, Tank çiftliği',
  partIdent: 'T-01 gövde, taban ve çatı dikişleri',
  testScope: 'Gövde dikişleri RT (API 650 8.1), köşe dikişleri MT',
  testPercentage: 'API 650 8.1.2',
  projectNo: 'DRP-T01',
  location: 'Tank çiftliği — T-01',
  system: 'Depolama tankı',
  surface: 'Fırçalanmış',
  material: 'S355J2+N',
  methods: METHODS_TANK,
});
