import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';

/** The business types of a settlement record. Older records have one type, newer ones several. */
export interface BusinessTypes {
  business_types?: string[];
  business_type_infos?: { name: string }[];
  business_type?: string;
  business_type_info?: { name?: string };
}

export function businessTypeFormat(record: BusinessTypes): string | string[] | undefined {
  if (record.business_type_infos) return record.business_type_infos.map(({ name }) => inWords(name));
  return record.business_types?.map(inWords) ?? inWords(record.business_type_info?.name || record.business_type);
}

/** Returns the names of all business types as one text. */
export const businessTypeNames = (record: BusinessTypes): string =>
  [businessTypeFormat(record)].flat().join($t({ defaultMessage: '、' }));
