import { useRequest } from '#/components/hooks/useRequest';
import { getPosItemParam } from '#/services/goods/goodsInfoService';
import type { ManagementTemplate } from '#/services/goods/goodsService';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { RecordActions } from '#/trade/goods/RecordActions';
import type { GoodsOpened, ShownGoods } from '#/trade/goods/record/goodsDraft';
import { gradesLike } from '#/trade/goods/record/gradeLines';

interface Props {
  navigation: ScreenNavigation;
  goods: ShownGoods;
  templates?: ManagementTemplate[];
}

/** Returns new goods with the data of these, but without their number, code and barcode. */
function copyOf(goods: ShownGoods, manageTemplates: ManagementTemplate[] = []): GoodsOpened {
  const copy = { ...goods, itemBarcode: undefined, itemBars: [], itemCode: '', itemNum: 0, manageTemplates };
  return { ...copy, posItemGrades: gradesLike(copy) };
}

/** The menu of a product's detail. The editor replaces the detail, which would show the old record. */
export function GoodsActions({ navigation, goods, templates }: Props) {
  const { run: edit } = useRequest(async (item: GoodsOpened) => ({ item, itemExtends: await getPosItemParam() }), {
    onSuccess: (begun) => navigation.replace('vio/goods-info/edit', begun),
  });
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
