/** A suggested name without the characters that Windows refuses in one. */
export function safeName(name: string): string {
  return name.replace(/[<>:"/\\|?*]/g, '_');
}

/** Whether the name ends in this extension, given without its point; letters in any case. */
export function hasExt(file: string, ext: string): boolean {
  return file.toLowerCase().endsWith(`.${ext.toLowerCase()}`);
}

export function withoutExt(file: string, ext: string): string {
  return hasExt(file, ext) ? file.slice(0, -ext.length - 1) : file;
}
