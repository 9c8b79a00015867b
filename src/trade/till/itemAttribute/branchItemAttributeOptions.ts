import { $t } from '#/services/text/intl';

/** Options for the settings of a branch, and for the filters of their list. */

const all = () => $t({ defaultMessage: '全部' });
const yes = () => $t({ defaultMessage: '是' });
const no = () => $t({ defaultMessage: '否' });
const inherited = () => $t({ defaultMessage: '取档案' });

export const YES_OR_NO = () => [
  { label: yes(), value: true },
  { label: no(), value: false },
];
const adjusters = () => [
  { label: $t({ defaultMessage: '仅总部可调' }), value: 'CENTER' as const },
  { label: yes(), value: 'TRUE' as const },
  { label: no(), value: 'FALSE' as const },
];

export const OPTIONS_MODE = () => [{ label: all(), value: null }, ...YES_OR_NO()];
export const PICKER_OPTIONS_MODE = () => [{ label: inherited(), value: null }, ...YES_OR_NO()];
export const STORE_MATRIX_PRICE_OPTIONS = () => [{ label: all(), value: 'NONE' as const }, ...adjusters()];
/** Options for head office, whose settings the other branches inherit. */
export const OPTIONS_MODE_STORE_MATRIX_PRICE = adjusters;
/** Options for a store. */
export const OPTIONS_MODE_STORE_MATRIX_PRICE_HEADQUARTERS = () => [{ label: inherited(), value: null }, ...adjusters()];
