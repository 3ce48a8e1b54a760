/** Prints the wallet cards of these welders. */
export async function printCards(_ids: readonly string[]): Promise<void> {}

/** Prints the summary of a welder's certificates. */
export async function printSummary(_id: string): Promise<void> {}
