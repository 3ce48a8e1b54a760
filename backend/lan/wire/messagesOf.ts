/** The messages of an event stream, wherever the network has cut it. One without data is none. */
export async function* messagesOf(stream: NodeJS.ReadableStream): AsyncGenerator<{ name: string; data: unknown }> {
  stream.setEncoding('utf8'); // holds back the half of a letter
  let text = '';
  for await (const piece of stream) {
    text += piece;
    const blocks = text.split('\n\n');
    text = blocks.pop() ?? '';
    for (const block of blocks) {
      const message = read(block);
      if (message) yield message;
    }
  }
}

function read(block: string): { name: string; data: unknown } | undefined {
  const valuesOf = (field: string) =>
    block.split('\n').flatMap((line) => (line.startsWith(field) ? [line.slice(field.length).trim()] : []));
  try {
    return { name: valuesOf('event:').at(-1) ?? 'message', data: JSON.parse(valuesOf('data:').join('')) };
  } catch {
    return undefined; // a newer server may speak of other things
  }
}
