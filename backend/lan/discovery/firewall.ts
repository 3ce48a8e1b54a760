// Windows lets nobody reach this computer's server before a rule allows it. Other systems need none.
import { runProgram } from '#backend/platform/program.ts';
import { DEFAULT_PORT } from '#bridge/lan.ts';
import { DISCOVERY_PORT } from '../protocol/protocol.ts';

export const RULE_NAME = 'Trivane LAN';
const MDNS_PORT = 5353;

/** In ms. The first includes the time in which the user approves. */
const ADD_LIMIT = 180_000;
const SHOW_LIMIT = 15_000;
const RENEW_LIMIT = 30_000;

/** The commands for administrators who would rather type them. */
export function ruleCommands(executable: string, port = DEFAULT_PORT): string[] {
  const netsh = 'netsh advfirewall firewall';
  const program = `program="${executable.replaceAll('"', '')}"`;
  const add = `${netsh} add rule name="${RULE_NAME}" dir=in action=allow ${program}`;
  return [
    // Who has said no when Windows itself asked has forbidden the program, and that is stronger than any permission.
    `${netsh} delete rule name=all dir=in ${program}`,
    `${add} protocol=TCP localport=${port} profile=domain,private`,
    `${add} protocol=UDP localport=${DISCOVERY_PORT},${MDNS_PORT} profile=domain,private`,
  ];
}

export async function addFirewallRule(
  executable: string,
  port = DEFAULT_PORT,
): Promise<{ ok: true } | { ok: false; message: string }> {
  if (process.platform !== 'win32') return { ok: true };
  const script = scriptOf(ruleCommands(executable, port));
  const { code, stdout, stderr } = await powershell(['-Command', elevation(script)], ADD_LIMIT);
  if (code === 0 && (await firewallRuleExists(executable, port))) return { ok: true };
  const output = (stdout + stderr).trim();
  // PowerShell may count a refused approval as a success.
  if (/canceled|iptal|1223/i.test(output)) return { ok: false, message: 'Yönetici onayı verilmedi.' };
  if (code === 0) return { ok: false, message: 'Kural eklenemedi (doğrulanamadı).' };
  return { ok: false, message: output.slice(0, 300) || 'Kural eklenemedi.' };
}

/** Whether others may reach this port of the program. */
export async function firewallRuleExists(executable: string, port = DEFAULT_PORT): Promise<boolean> {
  return process.platform !== 'win32' || listsPort(await rulesNamed(RULE_NAME), executable, port);
}

/** Programs for which the rule was to be made anew in this run. */
const renewed = new Set<string>();

/**
 * The same, for a program that may be a new version: the rule names only the one before. Who had allowed that has it made
 * anew where Windows asks for no approval, unless somebody has decided about the new program already.
 */
export async function mayBeReached(executable: string, port = DEFAULT_PORT): Promise<boolean> {
  if (process.platform !== 'win32') return true;
  const own = await rulesNamed(RULE_NAME);
  if (listsPort(own, executable, port)) return true;
  if (own.length === 0 || renewed.has(executable)) return false;
  renewed.add(executable);
  const others = (await rulesNamed('all')).filter((rule) => !rule.includes(RULE_NAME));
  if (others.some(names(executable))) return false;
  await powershell(['-EncodedCommand', encoded(scriptOf(ruleCommands(executable, port)))], RENEW_LIMIT);
  return firewallRuleExists(executable, port);
}

/** This computer's addresses in networks that Windows takes for public ones: there the rule does not hold. */
export async function publicAddresses(): Promise<string[]> {
  if (process.platform !== 'win32') return [];
  const addresses = '(Get-NetIPAddress -AddressFamily IPv4 -InterfaceIndex $_.InterfaceIndex).IPAddress';
  const script = `Get-NetConnectionProfile -NetworkCategory Public | ForEach-Object { ${addresses} }`;
  const { stdout } = await powershell(['-Command', script], SHOW_LIMIT); // without such a network it fails
  return stdout.split(/\s+/).filter((address) => address !== '');
}

const powershell = (args: string[], limit: number) =>
  runProgram('powershell.exe', ['-NoProfile', '-NonInteractive', ...args], { signal: AbortSignal.timeout(limit) });

/** PowerShell ends a quoted text at each of its five single quotes; two of them are one in the text. */
const scriptOf = (commands: string[]): string =>
  commands.map((command) => `& cmd.exe /c '${command.replace(/['\u2018-\u201b]/g, '$&$&')}'`).join('; ');

/** Windows asks the user for an administrator's approval. */
function elevation(script: string): string {
  const args = `'-NoProfile','-NonInteractive','-WindowStyle','Hidden','-EncodedCommand','${encoded(script)}'`;
  return `$p = Start-Process -FilePath powershell.exe -ArgumentList ${args} -Verb RunAs -Wait -PassThru -WindowStyle Hidden; exit $p.ExitCode`;
}

const encoded = (script: string): string => Buffer.from(script, 'utf16le').toString('base64');

/** What netsh writes of each rule with this name; "all" are all. */
async function rulesNamed(name: string): Promise<string[]> {
  const args = ['advfirewall', 'firewall', 'show', 'rule', `name=${name}`, 'verbose'];
  const { code, stdout } = await runProgram('netsh', args, { signal: AbortSignal.timeout(SHOW_LIMIT) });
  return code === 0 ? stdout.split(/\n\s*\n/) : [];
}

/** netsh writes in the console's code page, so any letter beyond ASCII may look like anything. */
function names(executable: string): (rule: string) => boolean {
  const letters = executable.replace(/[$()*+.?[\\\]^{|}]/g, '\\$&').replace(/[^\x20-\x7e]+/g, '[^\\\\\\r\\n]*');
  const program = new RegExp(letters, 'i');
  return (rule) => program.test(rule);
}

function listsPort(rules: string[], executable: string, port: number): boolean {
  const listed = new RegExp(`(?<!\\d)${port}(?!\\d)`);
  return rules.filter(names(executable)).some((rule) => listed.test(rule));
}
