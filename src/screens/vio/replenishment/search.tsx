import { CameraScanner } from '#/components/media/CameraScanner';
import { brandOption } from '#/components/picker/optionPickers';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { supplierField } from '#/documents/list/filterFields';
import { openRequestGoods } from '#/screens/vio/replenishment/openGoods';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { requestQuery } from '#/trade/requisition/goodsQuery';
import { RequestGoodsRow } from '#/trade/requisition/RequestGoodsRow';
import { searchRequestGoods } from '#/trade/requisition/requestGoodsService';
import type { RequestGoods } from '#/trade/requisition/requestLine';
import { useRequisition } from '#/trade/requisition/requisition';

export interface Params {
  /** The department to search instead of the user's own. */
  itemDepartment?: string;
  doc: string | undefined;
}

interface Filter {
  brand?: Option;
  supplier?: Option<number>;
}

/** Finds goods to order by words, brand and supplier. */
function RequestSearch({ navigation, route }: ScreenProps<Params>) {
  const requisition = useRequisition();
  const { itemDepartment } = route.params ?? {};
  const find = async ({ keywords, filter, page, limit }: DocumentQuery<Filter>): Promise<RequestGoods[]> => {
    const { brand, supplier } = filter;
    const { setting } = getSession();
    return searchRequestGoods(keywords, page, limit, {
      ...(supplier && { querySupplierNum: supplier.value }),
      ...(brand && { itemBrand: brand.label }),
      itemDepartment,
      queryByWmsBoxCode: true,
      ...(!setting.inItemNoCheckCenterInventory && { queryCategoryParam: true }),
      filterItemTypeQuery: '4,5,11',
      ...requestQuery(requisition.get()),
    });
  };
  return (
    <DocumentList<RequestGoods, Filter>
      navigation={navigation}
      gap={0}
      search={{ placeholder: $t({ defaultMessage: '输入商品名称、代码、条码、助记码查询' }), delay: 500 }}
      hint={$t({ defaultMessage: '输入关键字查找' })}
      filter={{
        defaultValue: {},
        data: [
          { key: 'brand', type: 'select', label: $t({ defaultMessage: '品牌' }), group: brandOption },
          supplierField({ queryPool: true }),
        ],
      }}
      fetch={find}
      keyExtractor={({ itemCode }) => itemCode}
      renderItem={(goods) => (
        <RequestGoodsRow
          requisition={requisition}
          goods={goods}
          onPress={(pressed) => openRequestGoods(requisition, pressed)}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/replenishment/search',
  component: RequestSearch,
  options: { title: $t({ defaultMessage: '搜索' }), headerRight: () => <CameraScanner /> },
});
