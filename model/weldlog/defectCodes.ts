// Imperfections of ISO 6520-1, as they are offered where results and repairs are entered. What is stored is the code.
import type { Bilingual } from '#model/language.ts';

// biome-ignore format: one line is one imperfection
const TABLE: readonly (readonly [code: string, tr: string, en: string])[] = [
  ['100',  'Çatlak',                  'Crack'],
  ['2011', 'Gözenek',                 'Gas pore'],
  ['2013', 'Gözenek kümesi',          'Clustered porosity'],
  ['2015', 'Uzun boşluk',             'Elongated cavity'],
  ['2016', 'Solucan deliği',          'Worm-hole'],
  ['301',  'Cüruf kalıntısı',         'Slag inclusion'],
  ['304',  'Metalik kalıntı (W)',     'Metallic inclusion (W)'],
  ['401',  'Ergime eksikliği',        'Lack of fusion'],
  ['4021', 'Kök nüfuziyet eksikliği', 'Incomplete root penetration'],
  ['5011', 'Yanma oluğu',             'Undercut'],
  ['502',  'Aşırı kaynak metali',     'Excess weld metal'],
  ['504',  'Aşırı kök nüfuziyeti',    'Excessive penetration'],
  ['507',  'Kenar kaçıklığı',         'Linear misalignment'],
  ['511',  'Eksik doldurma',          'Incompletely filled groove'],
  ['515',  'Kök çekmesi',             'Root concavity'],
  ['601',  'Ark tutuşma izi',         'Stray arc'],
];

export interface DefectCode {
  code: string;
  label: Bilingual;
}
export const DEFECT_CODES: readonly DefectCode[] = TABLE.map(([code, tr, en]) => ({ code, label: { tr, en } }));
