import { pickOptions } from '#/components/picker/pickers';
import { getbranches } from '#/services/mall/zorvaneMallService';
import { ZORVANE2_BRANCH_PAGE_SIZE } from '#/services/platform/appConstants';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

type Store = Option<number>;

const source = () => ({
  title: $t({ defaultMessage: '选择门店' }),
  fetch: () => getbranches({ page_number: 1, page_size: ZORVANE2_BRANCH_PAGE_SIZE }),
});

/** Stores of the mall, for filters and forms. False for `multiple` offers a choice of one at most. */
export const pickMallStores = (value: readonly Store[] = [], multiple = true): Promise<Store[] | undefined> =>
  pickOptions<number>({ ...source(), value, multiple });
