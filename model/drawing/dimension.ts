// Dimensions are stored as references to named edges; everything drawn is computed from the parts as they are now.

export interface EdgeRef {
  obj: string;
  edge: string;
}
export type DimensionKind = 'free' | 'length' | 'distance' | 'diameter' | 'radius' | 'diameterCircle' | 'angle';
