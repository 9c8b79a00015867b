import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

/** Returns the levels of the tree of categories, from the top. */
export const categoryLevels = (): Option<number>[] =>
  [
    $t({ defaultMessage: '顶级类' }),
    $t({ defaultMessage: '二级类' }),
    $t({ defaultMessage: '三级类' }),
    $t({ defaultMessage: '四级类' }),
    $t({ defaultMessage: '五级类' }),
    $t({ defaultMessage: '六级类' }),
    $t({ defaultMessage: '七级类' }),
    $t({ defaultMessage: '八级类' }),
  ].map((label, value) => ({ label, value }));
