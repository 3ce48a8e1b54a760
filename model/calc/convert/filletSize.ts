// A fillet weld of two equal legs at 90°: its throat a and its leg z.

export const filletLegFromThroat = (a: number): number => a * Math.SQRT2;
export const filletThroatFromLeg = (z: number): number => z / Math.SQRT2;
