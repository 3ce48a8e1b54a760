/** A place that looks random but is the same whenever and wherever it is worked out: FNV-1a over the text's code units. */
export function hashFrac(text: string, low = 0.2, high = 0.8): number {
  let hash = 2166136261;
  for (let at = 0; at < text.length; at++) hash = Math.imul(hash ^ text.charCodeAt(at), 16777619);
  return low + ((hash >>> 0) / 0xffffffff) * (high - low);
}
