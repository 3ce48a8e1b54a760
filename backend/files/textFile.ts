/*
 * Reads the whole file before decoding it; a failed read rejects.
 */
import { readFile } from 'node:fs/promises';
import { decodeText } from '#bridge/fileText.ts';

export const readText = async (file: string): Promise<string> => decodeText(await readFile(file));
