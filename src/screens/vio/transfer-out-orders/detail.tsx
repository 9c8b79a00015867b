import { BranchSalePrice } from '#/components/goods/BranchSalePrice';
import { useLoad } from '#/components/hooks/useLoad';
import { Card } from '#/components/page/Card';
import { Loaded } from '#/components/page/Loaded';
import { spread } from '#/components/text/spread';
import { Text } from '#/components/text/Text';
import { LineDetails } from '#/documents/LineDetails';
import { bookedMoney } from '#/services/documents/lineMoney';
import { quantityIn } from '#/services/documents/quantityText';
import { getBarcode } from '#/services/goods/barcode';
import { getFullItemDetail } from '#/services/goods/goodsInfoService';
import { getLotPrice } from '#/services/goods/goodsService';
import { isLotItem } from '#/services/goods/isLotItem';
import type { GoodsRecord } from '#/services/goods/records';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { yuanText } from '#/services/numbers/moneyText';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { priceAuthority } from '#/trade/transfer/out/transferDocument';
import type { TransferOutLine, TransferOutOrder } from '#/trade/transfer/out/transferOut';

export interface Params {
  item: TransferOutLine;
  order: Pick<TransferOutOrder, 'orderSource' | 'branchNum' | 'storehouseNum' | 'outBranchNum'>;
}

/** Returns the cost of the line's lot. */
async function findLotCost({ item, order }: Params): Promise<number | undefined> {
  const { branchNum, storehouseNum, outBranchNum } = order;
  const { itemNum, itemLotNumber, itemCostMode } = item;
  if (!itemLotNumber || !isLotItem({ itemCostMode, branchNum: outBranchNum })) return undefined;
  const itemPriceDTOs = [{ itemNum, itemLotNumber }];
  const [price] = await getLotPrice({ itemPriceDTOs, storehouseNum, branchNum, centerBranchNum: outBranchNum });
  return price?.itemCostPrice;
}

async function load({ item, order }: Params) {
  const [goods, lotCost] = await Promise.all([
    getFullItemDetail(
      {
        itemNumString: String(item.itemNum),
        branchNum: order.branchNum,
        queryInventory: true,
        storehouseNum: order.storehouseNum,
        centerBranchNum: order.outBranchNum,
        findItemGrade: true,
      },
      ['itemInventoryCostPrice', 'posItemGrades'],
    ),
    findLotCost({ item, order }),
  ]);
  if (!goods) throw new Error($t({ defaultMessage: '未查询到相关商品, 请稍后再试' }));
  return { goods, lotCost };
}

interface Props extends ScreenProps<Params> {
  goods: GoodsRecord;
  lotCost?: number;
}

/** Shows one line of a saved transfer. */
function TransferLineDetail({ navigation, route, goods, lotCost }: Props) {
  const { item, order } = route.params;
  const usesBaskets = useSession(({ setting }) => setting.purchaseUseBoxDeposit);
  const authority = priceAuthority(order);
  const price = (value = 0) => (may(authority) ? `¥${unitPriceText(value || 0)}` : '***');
  const mayCost = order.orderSource !== '直销' && may('商品档案进货价格查看');

  return (
    <LineDetails
      head={
        <Card>
          <Text size="h1" color="dark" fontWeight="bold">
            {item.itemName}
          </Text>
          <Text size="h4" color="grey">
            {$t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec: item.itemSpec ?? '' })}
          </Text>
          <Text size="h4" color="grey">
            {$t({ defaultMessage: '条码：{barcode}' }, { barcode: item.itemBarcode || getBarcode(item.itemBarcodes) })}
          </Text>
          <BranchSalePrice itemNum={item.itemNum} itemUnit={item.itemUnit} />
        </Card>
      }
      facts={[
        [$t({ defaultMessage: '调出数量：' }), quantityIn(item.itemUseQty, item.itemUseUnit)],
        [$t({ defaultMessage: '基本数量：' }), quantityIn(item.itemQty, item.itemUnit)],
        [spread($t({ defaultMessage: '单价：' })), price(item.itemUsePrice)],
        [$t({ defaultMessage: '基本单价：' }), price(item.itemPrice)],
        [$t({ defaultMessage: '赠品数量：' }), quantityIn(item.itemPresentUseQty ?? 0, item.itemPresentUnit)],
        !!item.itemLotNumber && [spread($t({ defaultMessage: '批次：' })), item.itemLotNumber],
        usesBaskets && [$t({ defaultMessage: '筐押金' }), yuanText(item.otherFee || 0)],
        mayCost && [$t({ defaultMessage: '成本' }), `¥${unitPriceText(lotCost ?? goods.itemInventoryCostPrice)}`],
        !!item.itemTare && [$t({ defaultMessage: '单件皮重' }), quantityIn(item.itemTare, item.itemUnit)],
        !!item.itemMemo && [spread($t({ defaultMessage: '备注：' })), item.itemMemo],
      ]}
      total={{ price: bookedMoney(item), authority }}
      onClose={() => navigation.goBack()}
    />
  );
}

function TransferLineScreen(props: ScreenProps<Params>) {
  const { params } = props.route;
  const line = useLoad(() => load(params), [params]);
  return <Loaded from={line}>{(loaded) => <TransferLineDetail {...props} {...loaded} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/transfer-out-orders/detail',
  component: TransferLineScreen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
