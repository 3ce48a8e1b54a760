/** What the inspections of the example have in common. */
export interface Received {
  /** The local day so many days after today. */
  day: (days: number) => string;
  year: string;
  /** Heat numbers that welds of the example's weld log name, too. */
  heats: Readonly<Record<'a' | 'b' | 'c', string>>;
}
