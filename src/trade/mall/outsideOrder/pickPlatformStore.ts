import { pickOptions } from '#/components/picker/pickers';
import { pickFrom } from '#/components/picker/pickFrom';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { omsShopList, type PlatformStore } from '#/trade/mall/outsideOrder/omsService';

/** Lets the user choose one store on one platform. Returns an empty list when the choice is removed. */
export const pickPlatformStore = (value?: PlatformStore): Promise<PlatformStore[] | undefined> =>
  pickOptions<number>({
    title: $t({ defaultMessage: '选择门店' }),
    multiple: false,
    value: value && [value],
    fetch: () => omsShopList({ zorvane_id_null: false }),
  }) as Promise<PlatformStore[] | undefined>;

/** Lets the user choose among the stores of the own branches. */
export const pickBoundStores = async (
  data: readonly Option<number>[],
  value: readonly Option<number>[],
): Promise<Option<number>[] | undefined> =>
  (await pickFrom<[Option<number>[]]>('oms/oms-orders/stores', { data, value }))?.[0];
