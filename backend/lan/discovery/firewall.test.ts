import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { addFirewallRule, firewallRuleExists, mayBeReached, ruleCommands } from './firewall.ts';

/**
 * The letters beyond ASCII, the curly quote and the brackets each need special care, in the search
 * pattern or in PowerShell's quoting.
 */
const PROGRAM = 'C:\\Users\\Işıl’s PC (2)\\Trivane\\node.exe';

/** What the programs of Windows answer. */
const answers = vi.hoisted(() => ({ powershell: {}, netsh: {} as object, calls: [] as string[][] }));
// Vitest moves this call above the imports, so the object that it uses has to come from
// vi.hoisted.
vi.mock('#backend/platform/program.ts', () => ({
  runProgram: async (program: string, args: string[]) => {
    answers.calls.push(args);
    // A prepared answer may be a function of the arguments; what it leaves out falls back to
    // success without output.
    const given = program === 'netsh' ? answers.netsh : answers.powershell;
    return { code: 0, stdout: '', stderr: '', ...(typeof given === 'function' ? given(args) : given) };
  },
}));

const platform = process.platform;
/**
 * A plain assignment can't change process.platform. The tested functions read it at each call, so
 * the new value holds at once.
 */
const run = (system: NodeJS.Platform) => Object.defineProperty(process, 'platform', { value: system });
beforeEach(() => {
  // The object itself must stay the same, because the replaced runProgram refers to it; only its
  // contents are reset.
  Object.assign(answers, { powershell: {}, netsh: {}, calls: [] });
  run('win32');
});
afterEach(() => void run(platform));

/** The answer when the console's code page was read as UTF-8. */
const listed = (program: string, port = '47615') =>
  `\r\nRule Name:   Trivane LAN\r\nProtocol:    TCP\r\nLocalPort:   ${port}\r\nProgram:     ${program}\r\n\r\n`;
/**
 * “şı” has become two replacement characters and “’” a question mark, and the file name is in
 * capitals; the rule must still be recognised.
 */
const FOUND = listed('C:\\Users\\I\ufffd\ufffdl?s PC (2)\\Trivane\\NODE.exe');

// biome-ignore format: a table is read by columns
test.each([
  ['the rule',                  { stdout: FOUND },                                            true],
  ['the rule among others',     { stdout: listed('C:\\x.exe') + FOUND },                      true],
  ['another program',           { stdout: listed('C:\\Users\\Ali\\Trivane\\node.exe') },      false],
  ['another port',              { stdout: listed(PROGRAM, '4761') + listed('C:\\x.exe') },    false],
  ['no rule',                   { code: 1, stdout: 'No rules match.' },                       false],
])('the firewall shows %s', async (_, netsh, exists) => {
  // In the row with another port, the right program has 4761 and the right port belongs to
  // C:\x.exe. That is no match, as both must stand in one rule.
  answers.netsh = netsh;
  expect(await firewallRuleExists(PROGRAM)).toBe(exists);
});

// biome-ignore format: a table is read by columns
test.each([
  ['approved',                  {},                                              { stdout: FOUND }, { ok: true }],
  ['refused',                   { code: 1, stderr: 'İşlem iptal edildi.' },      {},                { ok: false, message: 'Yönetici onayı verilmedi.' }],
  ['refused, but called done',  { stderr: 'The operation was canceled' },        {},                { ok: false, message: 'Yönetici onayı verilmedi.' }],
  ['done in vain',              {},                                              { code: 1 },       { ok: false, message: 'Kural eklenemedi (doğrulanamadı).' }],
  ['without a word',            { code: 5 },                                     {},                { ok: false, message: 'Kural eklenemedi.' }],
])('a new rule is %s', async (_, powershell, netsh, answer) => {
  // Success takes both: PowerShell ends with 0 and netsh then lists the rule. In “done in vain”
  // only the second is missing.
  Object.assign(answers, { powershell, netsh });
  expect(await addFirewallRule(PROGRAM)).toEqual(answer);
});

// biome-ignore format: a table is read by columns
test.each([
  ['the one before was allowed',       'C:\\2\\node.exe', listed('C:\\1\\node.exe'), '',                  true],
  ['none was allowed',                 'C:\\3\\node.exe', '',                        '',                  false],
  ['Windows has asked about this one', 'C:\\4\\node.exe', listed('C:\\1\\node.exe'), 'C:\\4\\node.exe', false],
])('a new version where %s', async (_, program, own, asked, isAllowed) => {
  const others = `\r\nRule Name:   Node.js JavaScript Runtime\r\nProgram:     ${asked}\r\nAction:      Block\r\n`;
  // Only the renewal passes this switch as an argument of its own. When approval is asked for, it
  // is buried in the text after -Command and would not be found here.
  const isMade = () => answers.calls.some((args) => args.includes('-EncodedCommand'));
  // Plays a firewall that changes: the new program's rule is listed only once the renewal has run,
  // and an empty listing ends with code 1.
  answers.netsh = (args: string[]) => {
    const stdout = own + (isMade() ? listed(program) : '') + (args.includes('name=all') ? others : '');
    return { code: stdout === '' ? 1 : 0, stdout };
  };
  // The elements are evaluated in order, so isMade looks after mayBeReached has finished. Every
  // row has its own path because a program is renewed at most once in a run.
  expect([await mayBeReached(program), isMade()]).toEqual([isAllowed, isAllowed]);
});

test('the path stays a single text for PowerShell, whatever quotes it has', async () => {
  await addFirewallRule('C:\\a\'b’c"\\x.exe', 5000);
  // The script travels in base64 inside the command that asks for approval, so it has to be cut
  // out before it can be read.
  const [, encoded = ''] = /-EncodedCommand','([^']+)'/.exec(answers.calls[0]?.join(' ') ?? '') ?? [];
  const script = Buffer.from(encoded, 'base64').toString('utf16le');
  // The double quote is dropped, and both kinds of single quote are doubled, which PowerShell
  // reads as one.
  expect(script).toContain(
    "program=\"C:\\a''b’’c\\x.exe\" protocol=TCP localport=5000 profile=domain,private'; & cmd.exe /c 'netsh",
  );
  expect(ruleCommands('C:\\x.exe')[2]).toBe(
    'netsh advfirewall firewall add rule name="Trivane LAN" dir=in action=allow program="C:\\x.exe" protocol=UDP localport=47616,5353 profile=domain,private',
  );
});

test('other systems need no rule', async () => {
  run('linux');
  expect([await addFirewallRule(PROGRAM), await firewallRuleExists(PROGRAM)]).toEqual([{ ok: true }, true]);
  // The answers came without starting a single program.
  expect(answers.calls).toEqual([]);
});
