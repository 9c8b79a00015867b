import { pickOptions } from '#/components/picker/pickers';
import { getbranches } from '#/services/mall/zorvaneMallService';
import { ZORVANE2_BRANCH_PAGE_SIZE } from '#/services/platform/appConstants';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

type Store = Option<number>;

interface Offer {
  /** False for a choice of one at most. */
  multiple?: boolean;
  /** True leaves out stores that are closed for good. */
  enable?: boolean;
}

/** Stores of the mall, for filters and forms. */
export const pickMallStores = (
  value: readonly Store[] = [],
  { multiple = true, enable }: Offer = {},
): Promise<Store[] | undefined> =>
  pickOptions<number>({
    title: $t({ defaultMessage: '选择门店' }),
    value,
    multiple,
    fetch: () => getbranches({ page_number: 1, page_size: ZORVANE2_BRANCH_PAGE_SIZE, enable }),
  });
