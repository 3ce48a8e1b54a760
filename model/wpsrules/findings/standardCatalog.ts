// The standards that citations name, by id.
export interface StandardCatalogEntry {
  /**
   * The edition is left out here, so a new edition changes `full` and not this. Neither can be cut
   * from the other: "ASME IX" stands beside "ASME BPVC Section IX 2025".
   */
  short: string;
  /** With its year. */
  full: string;
  /**
   * One wording for all languages, unlike the sentences of findings, which `formatMessage` picks
   * by `lang`. Where a standard comes in parts, the part belongs to it, as in "Part 1: Steels".
   */
  title: string;
}

/**
 * No single rule leads from `short` to the id: the blank is dropped in "ISO6947" but becomes a
 * hyphen in "ASME-IX", and "ISO/TR" turns into "ISO-TR". The type takes any string as a key, so a
 * misspelt id compiles and finds undefined at run time.
 */
export const STANDARD_CATALOG: Readonly<Record<string, StandardCatalogEntry>> = {
  'ISO15614-1': {
    short: 'ISO 15614-1',
    full: 'ISO 15614-1:2017+A1:2019',
    title:
      'Specification and qualification of welding procedures for metallic materials — Welding procedure test — Part 1: Arc and gas welding of steels and arc welding of nickel and nickel alloys',
  },
  'ISO9606-1': {
    short: 'ISO 9606-1',
    full: 'ISO 9606-1:2012 (EN ISO 9606-1:2017)',
    title: 'Qualification testing of welders — Fusion welding — Part 1: Steels',
  },
  'ASME-IX': {
    short: 'ASME IX',
    full: 'ASME BPVC Section IX 2025',
    title: 'Welding, Brazing, and Fusing Qualifications',
  },
  'AWS-D1.1': { short: 'AWS D1.1', full: 'AWS D1.1/D1.1M:2025', title: 'Structural Welding Code — Steel' },
  'ISO-TR17671-1': {
    short: 'ISO/TR 17671-1',
    full: 'ISO/TR 17671-1:2002',
    title: 'Welding — Recommendations for welding of metallic materials — Part 1: General guidance for arc welding',
  },
  'ISO-TR18491': {
    short: 'ISO/TR 18491',
    full: 'ISO/TR 18491:2015',
    title: 'Welding and allied processes — Guidelines for measurement of welding energies',
  },
  ISO6947: {
    short: 'ISO 6947',
    full: 'ISO 6947:2019',
    title: 'Welding and allied processes — Welding positions',
  },
  ISO4063: {
    short: 'ISO 4063',
    full: 'ISO 4063:2023',
    title: 'Welding, brazing, soldering and cutting — Nomenclature of processes and reference numbers',
  },
  'EN1011-2': {
    short: 'EN 1011-2',
    full: 'EN 1011-2:2001 (ISO/TR 17671-2)',
    title: 'Welding — Recommendations for welding of metallic materials — Part 2: Arc welding of ferritic steels',
  },
  'ISO-TR15608': {
    short: 'ISO/TR 15608',
    full: 'ISO/TR 15608:2017',
    title: 'Welding — Guidelines for a metallic materials grouping system',
  },
  'ISO15609-1': {
    short: 'ISO 15609-1',
    full: 'ISO 15609-1:2019',
    title:
      'Specification and qualification of welding procedures for metallic materials — Welding procedure specification — Part 1: Arc welding',
  },
};
