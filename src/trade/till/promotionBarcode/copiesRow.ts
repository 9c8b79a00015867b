import type { FormRow } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';

export interface PrintSettings {
  copies: number;
}

/** How many labels of each barcode. An emptied field keeps the number, so that another one can be typed. */
export const copiesRow = (): FormRow<PrintSettings> => ({
  type: 'number',
  title: $t({ defaultMessage: '打印张数' }),
  field: 'copies',
  precision: 0,
  emptyAs: 'before',
});
