/** The last part of a path of either system. */
export const fileName = (path: string): string => path.split(/[/\\]/).at(-1) ?? '';

export const isDrawingFile = (name: string): boolean => /\.(velkor|vnl)$/i.test(name);
