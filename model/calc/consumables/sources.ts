// How consumables are estimated, as the screen and the workbook tell it.
import type { Bilingual } from '#model/language.ts';
import type { CalcSource } from '../calcSource.ts';

/**
 * One text serves both languages, since it holds only symbols. It spells out what `bevelled` adds
 * up per edge, a quarter circle, the strip beside it and the sloped triangle, taken twice for U
 * and once for J. With t 12, g 2, c 2, R 6 and β 10°, d is 10 and U gives 24 + 56.5 + 48 + 2.8 ≈
 * 131.4 mm². The calculation limits R to d, so a shallow groove has no straight part.
 */
const ROUND_GROOVES =
  'U: A = g·t + πR²/2 + 2R(d−R) + (d−R)²·tan β · J: A = g·t + πR²/4 + R(d−R) + (d−R)²·tan β/2 (d = t − c)';

/**
 * Plain text that no calculation here reads, so a change to the arithmetic has to be repeated in
 * both languages. The order is that of the calculation: area, length, then what follows from them.
 * The division by 1000 works because mm² times m gives cm³: 100 mm² over 10 m at 7.85 g/cm³ is
 * 7.85 kg. At η 0.93 and 10 % waste that takes about 9.29 kg of filler; at 3 kg/h the arc burns
 * 2.62 h, which a factor of 0.4 turns into 6.54 man-hours.
 */
export const FORMULAS: readonly Bilingual[] = [
  {
    tr: 'V/Y: A = g·t + (t−c)²·tan(α/2) · ½V: A = g·t + (t−c)²·tan β / 2 · X: A = g·t + h₁²·tan(α₁/2) + h₂²·tan(α₂/2)',
    en: 'V/Y: A = g·t + (t−c)²·tan(α/2) · HV: A = g·t + (t−c)²·tan β / 2 · X: A = g·t + h₁²·tan(α₁/2) + h₂²·tan(α₂/2)',
  },
  { tr: ROUND_GROOVES, en: ROUND_GROOVES },
  {
    tr: 'Köşe: A = z²/2 = a² (z = a·√2) · Takviye: ⅔·w·h (w = ağız üst genişliği + 2·taşma)',
    en: 'Fillet: A = z²/2 = a² (z = a·√2) · Reinforcement: ⅔·w·h (w = groove top width + 2·overlap)',
  },
  {
    tr: 'Uzunluk: boru L = π·OD·n · tank dikey = (sac/kat)·H, çevresel = (kat − 1)·π·D',
    en: 'Length: pipe L = π·OD·n · tank vertical = (plates/course)·H, circumferential = (courses − 1)·π·D',
  },
  {
    tr: 'Yığılan metal m [kg] = A [mm²] · L [m] · ρ [g/cm³] / 1000',
    en: 'Deposited metal m [kg] = A [mm²] · L [m] · ρ [g/cm³] / 1000',
  },
  {
    tr: 'Tüketilecek dolgu = m / η · (1 + fire) · elektrot adedi = dolgu / elektrot ağırlığı',
    en: 'Filler consumed = m / η · (1 + waste) · electrodes = filler / electrode weight',
  },
  {
    tr: 'Ark süresi = m / yığma hızı · adam-saat = ark süresi / operatör faktörü',
    en: 'Arc time = m / deposition rate · man-hours = arc time / operator factor',
  },
  {
    tr: 'Gaz [m³] = debi [L/dk] · ark süresi [dk] · (1 + %10 ön/son akış) / 1000 · SAW tozu = tel · oran',
    en: 'Gas [m³] = flow [L/min] · arc time [min] · (1 + 10 % pre/post flow) / 1000 · SAW flux = wire · ratio',
  },
];

/**
 * The ranges quoted in these notes feed nothing; the defaults that count stand in `PROCESSES`.
 * Stub and spatter losses belong to the efficiency, so the waste allowance comes on top and must
 * not include them again.
 */
export const CONSUMABLE_SOURCES: readonly CalcSource[] = [
  {
    title: 'ISO 9692-1',
    ref: { tr: 'Tablo 1–2', en: 'Table 1–2' },
    note: {
      tr: 'I, V, Y, ½V, X, K, U ve J kaynak ağızları ve tipik ölçüleri: açı 40–60°, kök aralığı 0–4 mm, kök yüzü 0–2 mm (Y: 2 mm üzeri).',
      en: 'Joint preparations I, V, Y, single bevel, X, K, U and J and their typical dimensions: angle 40–60°, root gap 0–4 mm, root face 0–2 mm (Y: over 2 mm).',
    },
  },
  {
    title: 'AWS A3.0 / ISO 857-1',
    ref: { tr: 'Yığma verimi tanımı', en: 'Deposition efficiency definition' },
    note: {
      tr: 'Yığma verimi = yığılan kaynak metali / tüketilen dolgu metali. SMAW için koçan (yaklaşık 50 mm), örtü ve sıçrama kayıplarını içerir.',
      en: 'Deposition efficiency = deposited weld metal / filler metal consumed. For SMAW it includes the stub (about 50 mm), coating and spatter losses.',
    },
  },
  {
    title: 'The Fabricator / Lincoln Electric',
    ref: { tr: 'Tipik verimler', en: 'Typical efficiencies' },
    note: {
      tr: 'Tipik verimler: SMAW yaklaşık %55–65, GMAW dolu tel ve metal özlü tel %92–98, FCAW yaklaşık %80–87, SAW yaklaşık %99–100. Yayımlanan yığma hızları arkın zamanın %100’ünde yandığını varsayar.',
      en: 'Typical efficiencies: SMAW about 55–65 %, GMAW solid and metal-cored 92–98 %, FCAW about 80–87 %, SAW about 99–100 %. Published deposition rates assume 100 % arc-on time.',
    },
  },
  {
    title: 'WTIA Weld consumable calculator',
    ref: { tr: 'Fire payı', en: 'Waste allowance' },
    note: {
      tr: 'Punta, başlangıç ve bitiş parçaları, tamir ve fire için %5–10 ek pay olağandır.',
      en: 'An extra 5–10 % for tacks, run-on and run-off tabs, repairs and wastage is usual.',
    },
  },
];
