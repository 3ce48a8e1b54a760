import type { TextGroup } from '../textGroup.ts';

/** Auxiliary shapes, and the groups in which they stand. */
export const other = {
  free: { tr: 'Serbest şekil', en: 'Freehand shape' },
  backing: { tr: 'Altlık', en: 'Backing' },
  profile: { tr: 'Profil', en: 'Profile' },
  glue: { tr: 'Yapıştırma / lehim', en: 'Glue / solder' },
  ndt: { tr: 'NDT', en: 'NDT' },
  freeRect: { tr: 'Kare / dikdörtgen', en: 'Square / rectangle' },
  freeEllipse: { tr: 'Elips', en: 'Ellipse' },
  freePoly: { tr: 'Çokgen', en: 'Polygon' },
  hole: { tr: 'Delik', en: 'Hole' },
  backingRect: { tr: 'Altlık, dikdörtgen', en: 'Backing, rectangle' },
  backingCircle: { tr: 'Altlık, daire', en: 'Backing, circle' },
  backingRing: { tr: 'Altlık, halka', en: 'Backing, ring' },
  profileRadius: { tr: 'Yarıçaplı profil', en: 'Profile with radius' },
  profileBevel: { tr: 'Pahlı profil', en: 'Bevelled profile' },
  glueLinear: { tr: 'Yapıştırma, doğrusal', en: 'Glue, linear' },
  glueFree: { tr: 'Yapıştırma, serbest', en: 'Glue, free shape' },
  glueCurved: { tr: 'Yapıştırma, eğri', en: 'Glue, curved' },
  ndtArea: { tr: 'Kaynak test alanı', en: 'Weld test area' },
  ndtPlates: { tr: 'Test levhaları', en: 'Tested plates' },
  defectCircular: { tr: 'Dairesel hata', en: 'Circular defect' },
  defectLinear: { tr: 'Doğrusal hata', en: 'Linear defect' },
  probe: { tr: 'Ultrason probu', en: 'Ultrasound probe' },
  axes: { tr: 'Eksenler', en: 'Axes' },
} satisfies TextGroup;
