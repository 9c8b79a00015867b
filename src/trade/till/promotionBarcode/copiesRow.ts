import type { FormRow } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';

export interface PrintSettings {
  copies: number;
}

/** The number of labels for each barcode. An emptied field keeps the number until another one is typed. */
export const copiesRow = (): FormRow<PrintSettings> => ({
  type: 'number',
  title: $t({ defaultMessage: '打印张数' }),
  field: 'copies',
  precision: 0,
  emptyAs: 'before',
});
