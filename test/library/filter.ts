// The library server's filter language, in which requests and the rules of its collections are written.

/** What a name stands for, such as "owner" or "@request.auth.id". Undefined when there is no such thing. */
export type Lookup = (name: string) => unknown;
/**
 * Parsed once and then run for many records; everything that differs between them comes in through
 * the lookup.
 */
export type Filter = (lookup: Lookup) => boolean;

/** A filter that the server doesn't understand. */
export class FilterError extends Error {}

/** Characters. */
const LONGEST = 3500;
/**
 * Sticky, so each match begins exactly where the last one ended and nothing unreadable is skipped.
 * Signs of two characters stand before those of one, or ">=" would be read as ">" and "=".
 */
const TOKEN =
  /\s*(?:(?<sign>&&|\|\||[()]|!=|!~|>=|<=|[=~<>])|(?<text>"(?:\\.|[^"\\])*"|'(?:\\.|[^'\\])*')|(?<number>-?\d+(?:\.\d+)?)|(?<name>@?[a-z_][\w.:]*))/iy;

type Value = (lookup: Lookup) => unknown;

/** An empty text lets everything through. */
export function parseFilter(text: string): Filter {
  if (text.trim() === '') return () => true;
  if (text.length > LONGEST) throw new FilterError('too long');
  const tokens = tokensOf(text);
  let at = 0;
  // Steps on only when the sign matches; the comparison with 0 merely turns the new position into
  // true.
  const take = (sign: string) => tokens[at]?.sign === sign && ++at > 0;

  // "||" joins groups of "&&", so a=1 || b=2 && c=3 means a=1 || (b=2 && c=3). All these functions
  // move the same position `at`.
  const any = () => joined('||', all, (parts, lookup) => parts.some((part) => part(lookup)));
  const all = () => joined('&&', term, (parts, lookup) => parts.every((part) => part(lookup)));
  function joined(sign: string, next: () => Filter, decide: (parts: Filter[], lookup: Lookup) => boolean): Filter {
    const parts = [next()];
    while (take(sign)) parts.push(next());
    return (lookup) => decide(parts, lookup);
  }
  function term(): Filter {
    if (take('(')) {
      const inner = any();
      if (!take(')')) throw new FilterError('")" is missing');
      return inner;
    }
    const left = value();
    // Past the last token there is no sign, which ends as a missing comparison and not as a crash.
    const compare = COMPARISONS[tokens[at++]?.sign ?? ''];
    if (!compare) throw new FilterError('no comparison');
    const right = value();
    return (lookup) => compare(left(lookup), right(lookup));
  }
  function value(): Value {
    const { text, number, name } = tokens[at++] ?? {};
    // Drops the quotes and the backslash before a quote or another backslash. Other backslashes
    // stay, because `isLike` needs the one in "\%".
    if (text !== undefined) return () => text.slice(1, -1).replace(/\\(["'\\])/g, '$1');
    if (number !== undefined) return () => Number(number);
    if (name === undefined) throw new FilterError('no value');
    if (name in CONSTANTS) return () => CONSTANTS[name];
    return (lookup) => lookup(name);
  }

  const filter = any();
  // Something like a=1 b=2 parses up to the second name, and the rest would otherwise be ignored.
  if (at < tokens.length) throw new FilterError('more than a filter');
  return filter;
}

const CONSTANTS: Record<string, unknown> = { true: true, false: false, null: null };

type Token = Partial<Record<'sign' | 'text' | 'number' | 'name', string>>;

function tokensOf(text: string): Token[] {
  const tokens: Token[] = [];
  // The expression is shared and remembers its position between calls.
  TOKEN.lastIndex = 0;
  for (let end = 0; text.slice(end).trim() !== ''; end = TOKEN.lastIndex) {
    const groups = TOKEN.exec(text)?.groups;
    if (!groups) throw new FilterError(`unreadable at ${end}`);
    tokens.push(groups);
  }
  return tokens;
}

/**
 * Comparisons work on texts, so 5 equals "5", and null, undefined and an empty text are all equal.
 */
const plain = (value: unknown): string =>
  typeof value === 'object' && value ? JSON.stringify(value) : `${value ?? ''}`;
/**
 * Two numbers compare by value, so 9 is below 10; in other cases the texts do, and "9" is above
 * "10".
 */
const order = (a: unknown, b: unknown) =>
  typeof a === 'number' && typeof b === 'number' ? a - b : Number(plain(a) > plain(b)) - Number(plain(a) < plain(b));

const COMPARISONS: Record<string, (a: unknown, b: unknown) => boolean> = {
  '=': (a, b) => plain(a) === plain(b),
  '!=': (a, b) => plain(a) !== plain(b),
  '~': (a, b) => isLike(plain(a), plain(b)),
  '!~': (a, b) => !isLike(plain(a), plain(b)),
  '>': (a, b) => order(a, b) > 0,
  '>=': (a, b) => order(a, b) >= 0,
  '<': (a, b) => order(a, b) < 0,
  '<=': (a, b) => order(a, b) <= 0,
};

/** The operator of SQL: "%" is any text, "_" any character, and only a to z are the same in both cases. */
function isLike(text: string, wanted: string): boolean {
  // "flan" is searched for anywhere, as "%flan%", while "flan%" is left as it is and has to match
  // from the start. In a text without "%" an underscore is escaped and stands for itself.
  const hasWildcard = /(?<!\\)%/.test(wanted);
  const pattern = hasWildcard ? wanted : `%${wanted.replace(/(?<!\\)[_\\](?![\\%_])/g, '\\$&')}%`;
  // Takes a backslash together with the character after it, so an escaped "%" or "_" reaches
  // neither wildcard case.
  const source = pattern.replace(/\\?./gs, (part) => {
    if (part === '%') return '.*';
    if (part === '_') return '.';
    const character = part.at(-1) ?? '';
    if (/[a-z]/i.test(character)) return `[${character.toLowerCase()}${character.toUpperCase()}]`;
    return character.replace(/[\\^$.*+?()[\]{}|]/, '\\$&');
  });
  return new RegExp(`^${source}$`, 's').test(text);
}
