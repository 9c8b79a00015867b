import { useRequest } from '#/components/hooks/useRequest';
import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import { getPosItemParam } from '#/services/goods/goodsInfoService';
import type { ManagementTemplate } from '#/services/goods/goodsService';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { RecordActions } from '#/trade/goods/RecordActions';

interface Props {
  navigation: ScreenNavigation;
  goods: GoodsInfoItem;
  templates?: ManagementTemplate[];
}

/** New goods that are like these, with no number, code or barcode of their own yet. */
const copyOf = (goods: GoodsInfoItem, manageTemplates: ManagementTemplate[] = []) => ({
  ...goods,
  itemBarcode: undefined,
  itemBars: [],
  itemCode: '',
  itemNum: 0,
  manageTemplates,
});

/** The menu of a product's detail. The editor takes the place of the detail, which would show the old record. */
export function GoodsActions({ navigation, goods, templates }: Props) {
  const { run: edit } = useRequest(
    async (item: ReturnType<typeof copyOf> | GoodsInfoItem) => ({ item, itemExtends: await getPosItemParam() }),
    { onSuccess: (begun) => navigation.replace('vio/goods-info/edit', begun) },
  );
  return (
    <RecordActions
      actions={[
        { title: $t({ defaultMessage: '编辑' }), onPress: () => void edit(goods) },
        { title: $t({ defaultMessage: '复制' }), onPress: () => void edit(copyOf(goods, templates)) },
      ]}
      pictures={goods.posImageDTOS?.map(({ posImageId, posImageUrl }) => ({ id: posImageId, url: posImageUrl }))}
    />
  );
}
