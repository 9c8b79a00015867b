import { GoodsView } from '#/components/goods/GoodsView';
import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import { Search } from '#/components/list/Search';
import { SearchBarScan } from '#/components/list/SearchBarScan';
import { Price } from '#/components/money/Price';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import { getItemDetailByBarCode } from '#/services/goods/goodsInfoService';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { ProductRecord } from '#/trade/goods/company/companyGoods';
import { type CompanyProductRow, getProductList } from '#/trade/goods/company/newGoodsInfoService';
import { readRecord } from '#/trade/goods/company/openProduct';

export interface Params {
  onSelect?: (goods: CompanyProductRow | ProductRecord) => void;
}

/** Finds one product of the company by words or by its barcode. */
function ProductSearch({ navigation, route }: ScreenProps<Params>) {
  const user = useSession((state) => state.user);
  const choose = (goods: CompanyProductRow | ProductRecord) => {
    closeScreen(navigation, route);
    route.params?.onSelect?.(goods);
  };
  const { run: read } = useRequest(readRecord, { onSuccess: choose });
  const scan = (code: string) => {
    const { branchNum, appUserDepartment: itemDepartment } = user;
    const found = getItemDetailByBarCode(code, { branchNum, itemDepartment, limit: undefined });
    return scanItem(found, ({ itemNum }) => read(itemNum), code, { multiple: true });
  };

  return (
    <>
      <Scanner onSuccess={scan} />
      <Search<CompanyProductRow>
        autoFocus
        preSearch
        limit={10}
        right={<SearchBarScan />}
        fetch={({ keywords, page, limit }) =>
          getProductList({
            page,
            size: limit,
            keyword: keywords,
            branch_id: user.branchUserCenterId,
            category_range_codes: [],
            item_departments: user.appUserDepartment?.split(',').filter(Boolean) ?? [],
            center_branch_flag: user.branchNum === HEAD_OFFICE,
          })
        }
        keyExtractor={({ item_num }) => String(item_num)}
        renderItem={({ item }) => (
          <ListItem onPress={() => choose(item)}>
            <GoodsView
              itemName={item.item_name}
              itemSpec={item.spec ?? ''}
              posImageDTOS={
                item.material_url ? [{ posImageId: item.item_num, posImageUrl: item.material_url }] : undefined
              }
              bordered={false}
              style={{ paddingHorizontal: 0, paddingVertical: 0 }}
              extra={[$t({ defaultMessage: '条码：{code}' }, { code: item.bar_code ?? '' })]}
            >
              <Price price={item.item_cost_price ?? 0} unit={item.unit_name} authority="商品档案进货价格查看" />
            </GoodsView>
          </ListItem>
        )}
      />
    </>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/search-product',
  component: ProductSearch,
  options: { title: $t({ defaultMessage: '商品搜索' }) },
});
