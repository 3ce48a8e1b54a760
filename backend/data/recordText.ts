// Record files hold JSON, whole and opaque: nothing here looks into it.
import { ifThere } from '#backend/files/missingFile.ts';
import { readText } from '#backend/files/textFile.ts';

export function isJson(text: string): boolean {
  try {
    JSON.parse(text);
    return true;
  } catch {
    return false;
  }
}

/** Null for a file that is missing or damaged. One that can't be read is a failure. */
export async function readJsonFile(file: string): Promise<string | null> {
  const text = await ifThere(readText(file));
  return text !== null && isJson(text) ? text : null;
}
