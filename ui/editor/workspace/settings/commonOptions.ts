import { useTranslation } from 'react-i18next';

/** The options of the settings that a drawing has and the preferences preset. */
export function useCommonOptions() {
  const { t } = useTranslation();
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
