const COMPARISONS = ['<', '≤', '>', '≥'];

/** How a weld size can be bounded: "5" as "<5", "≤5", ">5", "≥5" or "5–y", whose end is still to be typed. */
export function sizeSuggestions(typed: string): { shown: string; text: string }[] {
  const [start = ''] = typed.replace(/^\s*(<=|>=|[<>≤≥])/, '').split(/[-–—]/);
  const base = start.trim() || '3';
  return [
    ...COMPARISONS.map((sign) => ({ shown: sign + base, text: sign + base })),
    { shown: `${base}–y`, text: `${base}–` },
  ];
}
