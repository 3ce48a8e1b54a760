// The welders' stamps as projects hold them: several in one text, with whatever stands between them.
import { isRecord, textOf } from '#model/read.ts';

export function splitWelderCodes(text: string): string[] {
  return text
    .split(/[,;/+&\s]+/)
    .filter((code) => code !== '')
    .map((code) => code.toUpperCase());
}

/** The text with another code in its place. What stands between the codes stays. */
export const withWelderCode = (text: string, from: string, to: string): string =>
  text.replace(/[^,;/+&\s]+/g, (code) => (code.toUpperCase() === from ? to : code));

/** The stamps on all welds, and those of the welders that only this project knows. */
export function projectWelderStamps(project: { welds?: unknown; welderList?: unknown }): Set<string> {
  const list = (value: unknown) => (Array.isArray(value) ? value.filter(isRecord) : []);
  const texts = [
    ...list(project.welds).flatMap((weld) => [weld.welders, weld.welderRoot, weld.welderFill, weld.welderCap]),
    ...list(project.welderList).map((welder) => welder.code),
  ];
  return new Set(texts.flatMap((text) => splitWelderCodes(textOf(text))));
}
