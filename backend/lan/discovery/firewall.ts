// Windows lets nobody reach this computer's server before a rule allows it. Other systems need none.
import { runProgram } from '#backend/platform/program.ts';
import { DEFAULT_PORT } from '#bridge/lan.ts';
import { DISCOVERY_PORT } from '../protocol/protocol.ts';

export const RULE_NAME = 'Trivane LAN';
const MDNS_PORT = 5353;

/** In ms. The first includes the time in which the user approves. */
const ADD_LIMIT = 180_000;
const SHOW_LIMIT = 15_000;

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
  const script = elevatedScript(ruleCommands(executable, port));
  const signal = AbortSignal.timeout(ADD_LIMIT);
  const { code, stdout, stderr } = await runProgram('powershell.exe', elevation(script), { signal });
  if (code === 0 && (await firewallRuleExists(executable, port))) return { ok: true };
  const output = (stdout + stderr).trim();
  // PowerShell may count a refused approval as a success.
  if (/canceled|iptal|1223/i.test(output)) return { ok: false, message: 'Yönetici onayı verilmedi.' };
  if (code === 0) return { ok: false, message: 'Kural eklenemedi (doğrulanamadı).' };
  return { ok: false, message: output.slice(0, 300) || 'Kural eklenemedi.' };
}

/** Whether others may reach this port of the program. */
export async function firewallRuleExists(executable: string, port = DEFAULT_PORT): Promise<boolean> {
  if (process.platform !== 'win32') return true;
  const args = ['advfirewall', 'firewall', 'show', 'rule', `name=${RULE_NAME}`, 'verbose'];
  const { code, stdout } = await runProgram('netsh', args, { signal: AbortSignal.timeout(SHOW_LIMIT) });
  return code === 0 && listsRule(stdout, executable, port);
}

/** PowerShell ends a quoted text at each of its five single quotes; two of them are one in the text. */
const elevatedScript = (commands: string[]): string =>
  commands.map((command) => `& cmd.exe /c '${command.replace(/['\u2018-\u201b]/g, '$&$&')}'`).join('; ');

/** Windows asks the user for an administrator's approval. */
function elevation(script: string): string[] {
  const encoded = Buffer.from(script, 'utf16le').toString('base64');
  const args = `'-NoProfile','-NonInteractive','-WindowStyle','Hidden','-EncodedCommand','${encoded}'`;
  const start = `$p = Start-Process -FilePath powershell.exe -ArgumentList ${args} -Verb RunAs -Wait -PassThru -WindowStyle Hidden; exit $p.ExitCode`;
  return ['-NoProfile', '-NonInteractive', '-Command', start];
}

/** netsh writes in the console's code page, so any letter beyond ASCII may look like anything. */
function listsRule(output: string, executable: string, port: number): boolean {
  const letters = executable.replace(/[$()*+.?[\\\]^{|}]/g, '\\$&').replace(/[^\x20-\x7e]+/g, '[^\\\\\\r\\n]*');
  const program = new RegExp(letters, 'i');
  const listed = new RegExp(`(?<!\\d)${port}(?!\\d)`);
  return output.split(/\n\s*\n/).some((rule) => program.test(rule) && listed.test(rule));
}
