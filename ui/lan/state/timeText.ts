/** An ISO time as the system writes date and time. */
export function timeText(iso: string | null | undefined): string {
  const time = new Date(iso ?? '');
  return Number.isNaN(time.getTime()) ? '—' : time.toLocaleString();
}
