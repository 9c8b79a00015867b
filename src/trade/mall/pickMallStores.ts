import { pickOption, pickOptions } from '#/components/picker/pickers';
import { getbranches } from '#/services/mall/zorvaneMallService';
import { ZORVANE2_BRANCH_PAGE_SIZE } from '#/services/platform/appConstants';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

type Store = Option<number>;

const source = () => ({
  title: $t({ defaultMessage: '选择门店' }),
  fetch: () => getbranches({ page_number: 1, page_size: ZORVANE2_BRANCH_PAGE_SIZE }),
});

/** Stores of the mall, for filters and forms. */
export const pickMallStores = (value: readonly Store[] = []): Promise<Store[] | undefined> =>
  pickOptions<number>({ ...source(), value });

/** One of them. */
export const pickMallStore = (value?: Store): Promise<Store | undefined> => pickOption<number>({ ...source(), value });
