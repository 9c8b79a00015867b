import { createSearchPicker } from '#/components/picker/searchPickers';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { BasketInventoryLine } from '#/trade/warehouse/basketReturn/basketReturnOrder';
import { getListContainer } from '#/trade/warehouse/basketReturn/basketReturnService';
import { warehouseOf } from '#/trade/warehouse/warehouse';

export interface Params {
  clientNum?: number;
  /** The number of the centre. */
  branchNum: number;
  /** The baskets that are already in the list. */
  exceptContainerNums: number[];
}

export const StackScreen = defineScreen({
  name: 'wms/return-basket/add-search',
  component: createSearchPicker<BasketInventoryLine, Params>({
    placeholder: () => $t({ defaultMessage: '输入容器名称查询' }),
    delay: 300,
    fetch: ({ page, limit, keywords }, { branchNum, clientNum, exceptContainerNums }) =>
      getListContainer(page, limit, {
        ...warehouseOf(branchNum),
        keyword: keywords,
        clientNum,
        exceptContainerNums,
      }),
    keyOf: ({ containerCode }) => containerCode,
    renderItem: ({ containerName }) => containerName,
  }),
  options: { title: $t({ defaultMessage: '搜索' }) },
});
