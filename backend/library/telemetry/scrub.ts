// Takes out of an error's texts whatever could name a person, a firm or a file. Where a path or a name ends is often open
// to doubt: then rather too much goes than too little.
import { DEFAULT_SERVER_URL } from '#bridge/library.ts';

/** Where the program's own code lies, which a report has to name. */
export interface OwnCode {
  /** The program's folder. */
  folder: string;
  /** The page's address. */
  origin: string;
}

const SOURCE = /\.(?:[cm]?[jt]sx?|html)$/i;
/** Below the program's folder. Nothing of a user lies there under such a name. */
const OWN_FILE = /^(?:backend|bridge|model|ui|dist|scripts|node_modules)\/[\w@.+/-]+$/;
const USER_FOLDER =
  /(?:^|\/)(?:users|home|documents and settings)\/+[^/]|belgeler|documents|desktop|masaüstü|onedrive|downloads|i̇?ndirilenler/;

/** What a report says in place of a path. */
export function scrubPath(path: string, own: OwnCode): string {
  const [plain, folder] = [path, own.folder].map((text) => text.replaceAll('\\', '/')) as [string, string];
  if (plain.toLowerCase().startsWith(`${folder.toLowerCase()}/`)) {
    const file = plain.slice(folder.length + 1);
    if (OWN_FILE.test(file) && SOURCE.test(file)) return file;
  }
  return USER_FOLDER.test(plain.toLowerCase()) ? '<kullanıcı>/<yol>' : '<yol>';
}

/** An address without what it says about the user: only the page's own and that of everybody's server stay. */
export function scrubUrl(address: string, own: OwnCode): string {
  const [place = ''] = /(?::\d+){0,2}$/.exec(address) ?? [];
  const bare = address.slice(0, address.length - place.length);
  const [, drive, path] = /^file:\/*([a-z]:)?([^?#]*)/i.exec(bare) ?? [];
  if (path !== undefined) return scrubPath(decoded(`${drive ?? '/'}${path}`), own) + place;
  const { origin, pathname = '' } = URL.parse(bare) ?? URL.parse(address) ?? {};
  if (origin === own.origin) return SOURCE.test(pathname) ? origin + pathname + place : origin;
  return origin === DEFAULT_SERVER_URL ? origin : '<adres>';
}

function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** The engine shows a piece, of some 20 characters, of the text that it could not read. */
const JSON_PIECE = /(?:\.\.\.)?".{0,60}?"(?:\.\.\.)?(?= is not valid JSON)/gs;
const ADDRESS = /\b(?:[a-z][a-z\d+.-]*:\/\/|data:)(?:[^\s"'`<>()]|['()](?=[\p{L}\d/%._-]))+/giu;
const EMAIL = /[\p{L}\d._%+-]+@[\p{L}\d.-]+\.\p{L}{2,}/gu;
const IP =
  /(?<![\w.])(?:\d{1,3}\.){3}\d{1,3}(?::\d+)?(?![\w.]*\w)|(?<![\w:])(?:[\da-f]{0,4}:){3,7}[\da-f]{1,4}(?![\w:])/gi;
/** Computers, as the system's errors name them. */
const HOST = /(?<=\b(?:ENOTFOUND|EAI_AGAIN|Host:|DNS:) ?)[^\s,<]+/g;

/** The start of a path: a drive, a share, or a folder from the top. */
const ABSOLUTE = /(?<![\p{L}\d])(?:[a-z]:[\\/]|\\\\(?=[^\s\\]))|(?<![\p{L}\d_.<>/)\]:-])~?\/(?=[\p{L}\d._~-])/iu;
const CLOSING: Record<string, string> = { '"': '"', "'": "'", '`': '`', '“': '”', '‘': '’', '«': '»' };

function withoutPaths(line: string, own: OwnCode): string {
  const start = ABSOLUTE.exec(line);
  if (!start) return line;
  const name = start.index + start[0].length;
  const end = name + pathEnd(line.slice(name), CLOSING[line[start.index - 1] ?? '']);
  return line.slice(0, start.index) + scrubPath(line.slice(start.index, end), own) + withoutPaths(line.slice(end), own);
}

/** Names may hold blanks, brackets, commas and apostrophes: a path ends with its quote, or where a name can't go on. */
function pathEnd(rest: string, quote: string | undefined): number {
  if (quote === undefined) return /(?::\d+){1,2}(?=\)|\s*$)|: |["<>|]|$/.exec(rest)?.index ?? rest.length;
  const [first] = rest.matchAll(new RegExp(`${quote}(?![\\p{L}\\d])`, 'gu'));
  if (!first) return rest.length;
  // An odd number of quotes after it, or more of a path, tells that this one stands within a name.
  const after = rest.slice(first.index + 1);
  return after.split(quote).length % 2 === 0 || /[\\/]/.test(after) ? rest.lastIndexOf(quote) : first.index;
}

/** A character that a name may hold; of quotes only the apostrophe within a word. */
const NAME = String.raw`(?:[^"'\x60<>|:“”‘«»]|(?<=\p{L})['‘](?=\p{L}))`;
const ENDINGS =
  'velkor|vnl|pdf|xlsx?|csv|txt|rtf|docx?|odt|ods|png|jpe?g|heic|webp|gif|bmp|tiff?|svg|zip|rar|7z|dxf|dwg|step|stp|eml|msg';
const DOCUMENT = new RegExp(String.raw`(\s*)${NAME}*\.(${ENDINGS})(?![\p{L}\d_([]|\.\p{L})`, 'giu');
const RELATIVE = new RegExp(String.raw`${NAME}*\\${NAME}*`, 'gu');

const QUOTED = [
  /"([^"]{1,300})"/g,
  /(?<!\p{L})'((?:[^']|(?<=\p{L})'(?=\p{L})){1,300})'(?!\p{L})/gu,
  /`([^`]{1,300})`/g,
  /“([^”]{1,300})”/g,
  /‘([^’]{1,300})’/g,
  /«([^»]{1,300})»/g,
];
/** A word of the program is short and plain. */
const isPlainWord = (text: string): boolean => /^[!-~]{0,40}$/.test(text.replace(/<[^<>]*>/g, ''));

/** Also written with blanks, as telephone numbers are. */
const LONG_NUMBER = /(?<![\w.])\+?\d(?:[ ()/-]{0,2}\d){8,}(?!\w)/g;

/** Never taken for a name: half of all messages have one of them. */
const STOP_WORDS = new Set(
  'user users admin administrator owner guest test main renderer trivane desktop home error window'.split(' '),
);

/** One pattern for all names and the words of which they are made, the longest first. */
function namePattern(names: readonly string[]): RegExp | null {
  const words = names
    .flatMap((name) => [name.trim(), ...name.trim().split(/\s+/)])
    .map((name) => name.normalize('NFC'));
  const sought = [...new Set(words)]
    .filter((name) => name.length >= 4 && !STOP_WORDS.has(name.toLowerCase()))
    .sort((a, b) => b.length - a.length);
  // "İ" and "ı" have no other case but in Turkish.
  const pattern = (name: string) =>
    [...name]
      .map((letter) => (/[iıİI]/.test(letter) ? '[iıİI]' : `\\u{${letter.codePointAt(0)?.toString(16)}}`))
      .join('');
  return sought.length > 0 ? new RegExp(sought.map(pattern).join('|'), 'giu') : null;
}

/** A line of a stack that lies in the program's own code. */
const isOwnFrame = (line: string, { origin }: OwnCode): boolean => {
  const [, file = ''] = /^\s*at (?:[\w$.#<>[\] ]+ \()?([^\s()]+):\d+:\d+\)?$/.exec(line) ?? [];
  return OWN_FILE.test(file) || file.startsWith(`${origin}/`);
};

/** What a report can't hold anyway is not looked at: the patterns take their time with endless lines. */
const MOST = { line: 1000, lines: 60 };

export function scrubText(text: string, names: readonly string[], own: OwnCode): string {
  const known = namePattern(names);
  return text
    .split(/\r?\n/, MOST.lines)
    .map((line) => line.slice(0, MOST.line))
    .join('\n')
    .normalize('NFC')
    .replace(JSON_PIECE, '"<metin>"')
    .replace(ADDRESS, (address) => scrubUrl(address, own))
    .replace(EMAIL, '<e-posta>')
    .split('\n')
    .map((line) => {
      const bare = withoutPaths(line.replace(IP, '<adres>').replace(HOST, '<adres>'), own);
      if (isOwnFrame(bare, own)) return bare;
      const unnamed = (known ? bare.replace(known, '<ad>') : bare)
        .replace(DOCUMENT, (_, before, ending) => `${before}<dosya>.${ending.toLowerCase()}`)
        .replace(RELATIVE, '<yol>');
      return QUOTED.reduce(
        (clean, quoted) =>
          clean.replace(quoted, (whole, content) =>
            isPlainWord(content) ? whole : `${whole[0]}<metin>${whole.at(-1)}`,
          ),
        unnamed,
      ).replace(LONG_NUMBER, '<sayı>');
    })
    .join('\n');
}
