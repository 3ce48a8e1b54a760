import type { TextGroup } from '../textGroup.ts';

/** What an object is called. */
export const obj = {
  plate: { tr: 'Plaka', en: 'Plate' },
  section: { tr: 'Enine kesit', en: 'Cross-section' },
  tube: { tr: 'Boru duvarı', en: 'Tube wall' },
  rod: { tr: 'Çubuk', en: 'Rod' },
  shape: { tr: 'Şekil', en: 'Shape' },
  pass: { tr: 'Paso', en: 'Pass' },
  weld: { tr: 'Kaynak sembolü', en: 'Weld symbol' },
  text: { tr: 'Metin', en: 'Text' },
  note: { tr: 'Not', en: 'Note' },
  balloon: { tr: 'Balon', en: 'Balloon' },
  dim_length: { tr: 'Uzunluk ölçüsü', en: 'Length dimension' },
  dim_distance: { tr: 'Mesafe ölçüsü', en: 'Distance dimension' },
  dim_angle: { tr: 'Açı ölçüsü', en: 'Angle dimension' },
  dim_diameter: { tr: 'Çap ölçüsü', en: 'Diameter dimension' },
  dim_radius: { tr: 'Yarıçap ölçüsü', en: 'Radius dimension' },
  dim_free: { tr: 'Serbest ölçü', en: 'Free dimension' },
  dim_diameterCircle: { tr: 'Daire çapı', en: 'Circle diameter' },
} satisfies TextGroup;
