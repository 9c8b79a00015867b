import { GoodsChoice } from '#/components/goods/GoodsChoice';
import { useRequest } from '#/components/hooks/useRequest';
import { Search } from '#/components/list/Search';
import { CameraScanner } from '#/components/media/CameraScanner';
import { Toast } from '#/components/overlay/Toast';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import { lineKey } from '#/services/documents/lineKey';
import type { GoodsQuery } from '#/services/goods/goodsService';
import type { GoodsRecord } from '#/services/goods/records';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import type { Supplier } from '#/services/partners/partners';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getGoodsSuppliers } from '#/trade/goods/search/goodsQueryService';
import { getScannedSuppliedGoods, searchSuppliedGoods } from '#/trade/purchase/supplier/supplierService';

export interface Params {
  supplier: Supplier;
}

/** Shows the goods of one supplier. */
function SuppliedGoods({ route }: ScreenProps<Params>) {
  const { supplierNum, supplierName } = route.params.supplier;
  const query: GoodsQuery = {
    querySupplierNum: supplierNum,
    queryTotalInventory: true,
    saleQtyDay: 7,
    queryOrderTime: '00:00:00-23:59:59',
  };

  const { run: open } = useRequest(
    async (goods: GoodsRecord) => {
      const branchNums = getSession().user.branchNum;
      const asked = { itemNum: goods.itemNum, branchNums, supplierNum, supplierName, ...paging(1, 5) };
      return { goods, relations: await getGoodsSuppliers(asked) };
    },
    {
      onSuccess: ({ goods, relations }) => {
        const [supplier] = relations;
        if (supplier && relations.length === 1) navigate('vio/goods-search/supplier', { goods, supplier });
        else Toast.fail($t({ defaultMessage: '供应商信息查询异常' }));
      },
    },
  );
  const scan = (code: string) => scanItem(getScannedSuppliedGoods(code, query), open, code, { multiple: true });

  return (
    <>
      <Scanner onSuccess={scan} />
      <Search<GoodsRecord>
        preSearch
        limit={20}
        placeholder={$t({ defaultMessage: '输入商品名称、代码、条码、助记码查询' })}
        fetch={({ keywords, page, limit }) => searchSuppliedGoods(keywords, page, limit, query)}
        keyExtractor={lineKey}
        renderItem={({ item }) => <GoodsChoice goods={item} onPress={open} />}
      />
    </>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/supplier-manage/search',
  component: SuppliedGoods,
  options: { title: $t({ defaultMessage: '商品搜索' }), headerRight: () => <CameraScanner /> },
});
