const isPositive = (value: number) => Number.isFinite(value) && value > 0;

/** The length of girth welds on pipes with this outside diameter (mm), in m. */
export const pipeWeldLength = (od: number, count: number): number =>
  isPositive(od) && isPositive(count) ? (Math.PI * od * count) / 1000 : 0;

/** The length of branch connections whose outer surfaces meet in a curve so long (mm), in m. */
export const branchWeldLength = (seam: number, count: number): number =>
  isPositive(seam) && isPositive(count) ? (seam * count) / 1000 : 0;
