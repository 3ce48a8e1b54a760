// Durations as people type and read them: seconds, m:ss or h:mm:ss.

const TYPED = /^(?:(?:(\d+):)?(\d+):)?(\d+(?:\.\d*)?|\.\d+)$/;

/** In ms; null for anything that is no duration. */
export function parseDuration(text: string): number | null {
  const [, hours, minutes, seconds] = TYPED.exec(text.trim().replaceAll(',', '.')) ?? [];
  if (seconds === undefined) return null;
  if (minutes !== undefined && Number(seconds) >= 60) return null;
  if (hours !== undefined && (Number(minutes) >= 60 || `${minutes}`.length > 2)) return null;
  return Math.round(((Number(hours ?? 0) * 60 + Number(minutes ?? 0)) * 60 + Number(seconds)) * 1000);
}

const two = (value: number) => String(value).padStart(2, '0');

/** "1:05.4", from an hour on "1:02:03". */
export function formatDuration(ms: number, tenths = true): string {
  const whole = Math.max(0, Math.floor(ms));
  const seconds = Math.floor(whole / 1000);
  const [hours, minutes] = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60];
  if (hours > 0) return `${hours}:${two(minutes)}:${two(seconds % 60)}`;
  return `${minutes}:${two(seconds % 60)}${tenths ? `.${Math.floor((whole % 1000) / 100)}` : ''}`;
}
