import { api } from '#bridge/api.ts';
import { errText } from '#model/errText.ts';
import { notifyError } from '#ui/feedback/notifyError.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { textsNow } from '#ui/text/texts.ts';
import { lanText } from '../state/lanErrText.ts';
import { FIREWALL_TEXTS } from './texts.ts';

/** Asks whether the rule should be added that lets the others reach this server. The server runs without it, too. */
export async function offerFirewallRule(): Promise<void> {
  const text = textsNow(FIREWALL_TEXTS).ask;
  try {
    if ((await api.lan.firewallCheck()) !== 'missing') return;
    if (!(await confirm({ title: text.title, text: text.text, ok: text.ok }))) return;
    const { ok, message = '' } = await api.lan.firewallAdd();
    if (ok) showToast(text.done);
    else notifyError(text.failed({ message: lanText(message) }));
  } catch (error) {
    notifyError(text.failed({ message: errText(error) }));
  }
}
