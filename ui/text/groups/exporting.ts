/*
 * Gives the wording for saving a drawing as PNG or SVG or copying it to the clipboard: the choices
 * beforehand, the messages afterwards and the labels for a logo. lookup.ts lists the group under
 * the name `export`, so its keys read 'export.title' and not 'exporting.title'.
 */
import type { TextGroup } from '../textGroup.ts';

/**
 * The constant can't be called `export` itself, which is a reserved word. `pathsFallback` tells
 * that the font was embedded in place of paths, while `failed` tells that the export didn't work.
 */
export const exporting = {
  title: { tr: 'Dışa aktar', en: 'Export' },
  dpi: { tr: 'Çözünürlük', en: 'Resolution' },
  background: { tr: 'Arka plan', en: 'Background' },
  white: { tr: 'Beyaz', en: 'White' },
  transparent: { tr: 'Saydam', en: 'Transparent' },
  svgText: { tr: 'SVG yazı', en: 'SVG text' },
  svgSystem: { tr: 'Sistem', en: 'System' },
  svgEmbed: { tr: 'Göm', en: 'Embed' },
  png: { tr: 'PNG olarak kaydet', en: 'Save as PNG' },
  svg: { tr: 'SVG olarak kaydet', en: 'Save as SVG' },
  copy: { tr: 'Panoya kopyala', en: 'Copy to clipboard' },
  saved: { tr: 'Dışa aktarıldı', en: 'Exported' },
  copied: { tr: 'Panoya kopyalandı', en: 'Copied to clipboard' },
  empty: { tr: 'Bu görünümde dışa aktarılacak çizim yok.', en: 'There is nothing to export in this view.' },
  failed: { tr: 'Dışa aktarılamadı.', en: 'Export failed.' },
  pathsFallback: {
    tr: 'Yerel TrueType yazı tipine erişilemedi; metinler yola çevrilmedi, yazı tipi gömüldü.',
    en: 'No local TrueType font available; text was not converted to paths, the font was embedded instead.',
  },
  logo: { tr: 'Logo', en: 'Logo' },
  logoNone: { tr: 'Logo yok', en: 'No logo' },
  logoUpload: { tr: 'Logo yükle', en: 'Upload logo' },
  logoChange: { tr: 'Değiştir', en: 'Change' },
  logoRemove: { tr: 'Kaldır', en: 'Remove' },
  watermark: { tr: 'Filigran (logonuz)', en: 'Watermark (your logo)' },
} satisfies TextGroup;
