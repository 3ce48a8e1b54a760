// The one order of texts: Turkish on every machine, whatever its own language is.

/** "Ç" after "C", "10" before "2". */
export const byText = new Intl.Collator('tr').compare;

/** Numbers by their value: "S-2" before "S-10". */
export const byNumberedText = new Intl.Collator('tr', { numeric: true }).compare;
