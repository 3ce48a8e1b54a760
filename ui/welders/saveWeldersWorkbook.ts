import type { Language } from '../../model/language.ts';
import type { WelderRecord } from '../../model/qualification/welder.ts';

export async function saveWeldersWorkbook(_welders: readonly WelderRecord[], _language: Language): Promise<void> {}
