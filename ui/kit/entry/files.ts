// Files that a person hands over: by the system's dialog or by dropping them.

/** Opens the system's dialog. Cancelled, it answers no files. `accept` is a list such as ".xlsx,image/*". */
export function chooseFiles(accept = '', multiple = false): Promise<File[]> {
  const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple });
  return new Promise((resolve) => {
    input.onchange = () => resolve([...(input.files ?? [])]);
    input.oncancel = () => resolve([]);
    input.click();
  });
}

export function isAccepted(file: { name: string; type: string }, accept = ''): boolean {
  const kinds = accept
    .toLowerCase()
    .split(',')
    .map((kind) => kind.trim());
  return kinds.some((kind) => {
    if (kind === '') return kinds.length === 1;
    if (kind.startsWith('.')) return file.name.toLowerCase().endsWith(kind);
    return kind.endsWith('/*') ? file.type.startsWith(kind.slice(0, -1)) : file.type === kind;
  });
}
