import { useLoad } from '#/components/hooks/useLoad';
import { GoodsHead } from '#/documents/GoodsHead';
import { getLotPrice } from '#/services/goods/goodsService';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { may, useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { ItemInventory } from '#/trade/stock/ItemInventory';
import { type Sale, useSaleOrder } from '#/trade/wholesale/sale/sale';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';

interface Props {
  sale: Sale;
  line: WholesaleLine;
  goods: WholesaleGoods;
}

/** The goods of a line, with the stock of the storehouse and the cost of the lot. */
export function SoldGoods({ sale, line, goods }: Props) {
  const { branchNum, storehouseNum, clientFid } = useSaleOrder(sale);
  const { itemNum, itemLotNumber, itemUseUnit, itemUseRate, itemUnit } = line;
  const seesStock = useSession(({ setting }) => !setting.centerInvenoryIgnore) && may('库存查询');
  const seesCost = useMay('商品档案进货价格查看');
  const countsAssist = useSession(({ setting }) => setting.enableAssistUnit) && goods.itemAssistUnit === itemUseUnit;
  // The cost is optional, so an error is ignored.
  const { data: prices = [] } = useLoad(
    async () =>
      itemLotNumber && seesCost
        ? getLotPrice({ itemPriceDTOs: [{ itemNum, itemLotNumber }], branchNum, storehouseNum, clientFid })
        : [],
    [itemNum, itemLotNumber, seesCost, branchNum, storehouseNum, clientFid],
  );
  const cost = prices[0]?.itemCostPrice;
  return (
    <GoodsHead
      line={line}
      goods={goods}
      numberOfLines={2}
      barcode={line.itemBarcode}
      extra={[
        seesStock && (
          <ItemInventory
            key="stock"
            branchRdc
            itemNum={itemNum}
            itemLotNumber={itemLotNumber}
            itemUnit={itemUnit}
            itemUseUnit={itemUseUnit}
            itemUseRate={itemUseRate}
            branchNum={branchNum}
            storehouseNum={storehouseNum}
            showItemAssistAmount={countsAssist}
          />
        ),
        !!cost && $t({ defaultMessage: '批次成本：¥{cost}/{unit}' }, { cost: unitPriceText(cost), unit: itemUnit }),
      ]}
    />
  );
}
