import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

/** Filter options for the state of goods. The back office uses the values. */
export const goodsStates = (): Option[] => [
  { value: '正常', label: $t({ defaultMessage: '正常' }) },
  { value: '停售', label: $t({ defaultMessage: '停售' }) },
  { value: '停购', label: $t({ defaultMessage: '停购' }) },
  { value: '休眠', label: $t({ defaultMessage: '休眠' }) },
  { value: '新品', label: $t({ defaultMessage: '新品' }) },
];
