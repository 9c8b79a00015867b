import { GoodsChoice } from '#/components/goods/GoodsChoice';
import { CameraScanner } from '#/components/media/CameraScanner';
import { Price } from '#/components/money/Price';
import { selectLotItems } from '#/components/picker/selectLotItems';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { isLotItem } from '#/services/goods/isLotItem';
import { offeredTypes } from '#/services/goods/offeredTypes';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { paging } from '#/services/http/paging';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { AssembleSplitOrder } from '#/trade/production/assembly/assembleSplit';
import { getAssembleSplitGoods, stockPrice } from '#/trade/production/assembly/assembleSplitService';

export interface Params {
  order: Pick<AssembleSplitOrder, 'branchNum' | 'storehouseNum' | 'assembleSplitType'>;
  onChange: (goods: GoodsRecord, lotItem?: LotRecord) => void;
}

/** The excluded types: all but combinations made to order. If parts may be changed, more types can be taken apart. */
const NOT_ORDERED = '1,2,3,4,5,7,8,9,10,11';
const NOT_CHANGEABLE = '2,3,4,5,7,8,11';

/** Chooses goods to assemble or to take apart. */
function AssemblyGoods({ navigation, route }: ScreenProps<Params>) {
  const { order, onChange } = route.params;
  const { branchNum, storehouseNum } = order;
  const filterItemTypeQuery = useSession(({ setting }) =>
    setting.canChangeSpiltDetail ? NOT_CHANGEABLE : NOT_ORDERED,
  );
  const place = { branchNum, storehouseNum, filterItemTypeQuery };

  const choose = async (goods: GoodsRecord) => {
    // The parts of a kit that is taken apart get new lots.
    const takesLot = order.assembleSplitType === '组合' && isLotItem({ itemCostMode: goods.itemCostMode, branchNum });
    const lot = takesLot ? await selectLotItems(goods, storehouseNum) : undefined;
    if (takesLot && !lot) return;
    onChange(goods, lot);
    navigation.goBack();
  };

  return (
    <>
      <Scanner
        onSuccess={(barcode) =>
          scanItem(getAssembleSplitGoods({ barcode, ...place }), choose, barcode, { multiple: true })
        }
      />
      <GoodsSearch
        note={offeredTypes(filterItemTypeQuery)}
        searchItems={(keywords, page, limit) => getAssembleSplitGoods({ keywords, ...paging(page, limit), ...place })}
        renderItem={(goods) => (
          <GoodsChoice goods={goods} onPress={choose}>
            <Price price={stockPrice(goods)} unit={goods.itemUnit} />
          </GoodsChoice>
        )}
      />
    </>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/assemble-split/goods',
  component: AssemblyGoods,
  options: { title: $t({ defaultMessage: '选择商品' }), headerRight: () => <CameraScanner /> },
});
