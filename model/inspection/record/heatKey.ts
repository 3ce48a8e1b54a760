/**
 * The key that an inspection shares with the welds and plates of its heat: "1234 A" and "1234-a" are one. Empty matches
 * nothing.
 */
export const heatKey = (heatNo: string | undefined): string => (heatNo ?? '').toUpperCase().replace(/[\s_-]+/g, '');
