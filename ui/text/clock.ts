/** Hours and minutes of an ISO time, here: "17:05" in both languages. */
export const clock = (iso: string): string =>
  new Date(iso).toLocaleTimeString('tr', { hour: '2-digit', minute: '2-digit' });
