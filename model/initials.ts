/** The first letters of the first names, in Turkish capitals: "KA" for "Kaynakçı A". */
export const initialsOf = (name: string, letters = 2): string =>
  name
    .split(/\s+/)
    .filter(Boolean)
    .slice(0, letters)
    .map((word) => String.fromCodePoint(word.codePointAt(0) ?? 0).toLocaleUpperCase('tr'))
    .join('');
