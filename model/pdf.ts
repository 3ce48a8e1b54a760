// PDF files of plain text: no compression, no embedded fonts.

/** A file of these objects, numbered from 1; the first one is the catalogue. Each character is one byte. */
export function pdfFile(objects: readonly string[], comment = ''): Uint8Array<ArrayBuffer> {
  let file = `%PDF-1.4\n${comment}`;
  const entries = ['0000000000 65535 f \n'];
  for (const [i, object] of objects.entries()) {
    entries.push(`${String(file.length).padStart(10, '0')} 00000 n \n`);
    file += `${i + 1} 0 obj\n${object}\nendobj\n`;
  }
  const trailer = `trailer\n<< /Size ${entries.length} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`;
  file += `xref\n0 ${entries.length}\n${entries.join('')}${trailer}`;
  const bytes = new Uint8Array(file.length);
  for (let at = 0; at < file.length; at++) bytes[at] = file.charCodeAt(at);
  return bytes;
}
