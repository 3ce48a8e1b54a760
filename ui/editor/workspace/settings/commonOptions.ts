import { useLookup } from '#ui/text/lookup.ts';

/** The options of the settings that a drawing has and the preferences preset. */
export function useCommonOptions() {
  const t = useLookup();
  return {
    standard: [
      ['ISO2553', t('settings.iso')],
      ['AWSA2.4', t('settings.aws')],
      ['AS', t('settings.as')],
    ],
    style: [
      ['default', t('settings.styleDefault')],
      ['contrast', t('settings.styleContrast')],
      ['bw', t('settings.styleBw')],
    ],
    dimLabels: [
      ['symbolic', t('settings.symbolic')],
      ['measured', t('settings.measured')],
    ],
  } as const;
}
