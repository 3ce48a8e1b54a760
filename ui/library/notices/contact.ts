// How users reach the makers. What is empty here does not show.

export const CONTACT_EMAIL = 'iletisim@trivane.example';

export interface ContactLink {
  key: 'site' | 'linkedin' | 'ndt';
  label: string;
  /** With https: no other address opens. */
  url: string;
}
export const CONTACT_LINKS: readonly ContactLink[] = [
  { key: 'site', label: 'trivane.example', url: 'https://trivane.example' },
  { key: 'linkedin', label: '', url: '' },
  { key: 'ndt', label: '', url: '' },
];
