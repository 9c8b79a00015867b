import { HeaderOrder } from '#/components/header/HeaderOrder';
import { useLoad } from '#/components/hooks/useLoad';
import { Toast } from '#/components/overlay/Toast';
import { Icon } from '#/components/text/Icon';
import { NONE } from '#/components/text/orNone';
import { scaleFont } from '#/components/theme/sizeScale';
import { scanItem } from '#/devices/scanner/scanItem';
import type { Fact } from '#/documents/DocumentRow';
import { ScanEntry } from '#/documents/ScanEntry';
import { quantityIn } from '#/services/documents/quantityText';
import type { UnitOption } from '#/services/goods/records';
import { lineUnit } from '#/services/goods/units';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { quotient } from '#/services/numbers/round';
import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { may } from '#/services/rights/may';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { BoundGoods } from '#/trade/requisition/BoundGoods';
import { isLine } from '#/trade/requisition/cart';
import { centreStockText } from '#/trade/requisition/centreStockText';
import { RequestGoodsPrice } from '#/trade/requisition/RequestLinePrice';
import { getSaleInfo } from '#/trade/requisition/requestGoodsService';
import { openRequestLine, type RequestGoods, withUseUnit } from '#/trade/requisition/requestLine';
import { type AllowedCount, DIRECT_SALE, mayLeaveOut, scannedCount } from '#/trade/requisition/requestQuantity';
import {
  putLines,
  quantityRules,
  requestPrice,
  useCart,
  useRequestPolicies,
  useRequisition,
} from '#/trade/requisition/requisition';
import { findScannedRequestGoods } from '#/trade/requisition/scanGoods';

export interface Params {
  /** The last scanned product. */
  item?: RequestGoods;
}

/**
 * Returns the units for scans. An assist unit is the only one; otherwise there are the transfer unit and the base unit.
 */
function unitsWhileScanning(goods: RequestGoods): UnitOption[] {
  const { setting } = getSession();
  const { itemUseUnit, itemUseRate } = lineUnit(goods, 'Transfer', setting);
  const usualUnit = { label: itemUseUnit, value: itemUseRate };
  const isAlone = itemUseUnit === goods.itemUnit || (setting.enableAssistUnit && !!goods.itemAssistUnit);
  return isAlone ? [usualUnit] : [usualUnit, { label: goods.itemUnit, value: 1 }];
}

/** Orders goods by scanning them one after the other. */
function ScanOrder({ navigation, route }: ScreenProps<Params>) {
  const requisition = useRequisition();
  const cart = useCart(requisition);
  const setting = useSession((state) => state.setting);
  const goods = route.params?.item;
  const line = goods && cart.details.find(isLine(goods));
  // A failure is only told beside the figures, as the goods have been counted and mustn't be scanned again.
  const { data: sales, error: unread } = useLoad(
    async () => goods && getSaleInfo(goods.itemNum, cart.branchNum),
    [goods, cart.branchNum],
  );
  const sold = sales && `${sales.posYesSaleQty ?? 0}/${sales.posThreeSaleQty ?? 0}`;
  const seesPrices = may(requestPrice(cart));

  useRequestPolicies(requisition);
  const put = (item: NonNullable<typeof line>, { count, notice }: AllowedCount) => {
    if (notice) Toast.fail(notice);
    if (count === item.count) return;
    if (!count && !mayLeaveOut(item, quantityRules(requisition.get(), item)))
      return Toast.fail($t({ defaultMessage: '该商品为必选商品' }));
    putLines(requisition, { ...item, count });
  };
  const scan = async (code: string) => {
    const found = await scanItem(findScannedRequestGoods(code, requisition.get()), null, code, {
      renderPrice: (goods) => <RequestGoodsPrice goods={goods} authority={requestPrice(cart)} />,
    });
    if (!found) return;
    const now = requisition.get();
    const item = openRequestLine(found, now.details);
    // The line is shown at once, before its figures have loaded.
    navigation.setParams({ item: found });
    put(item, scannedCount(item, quantityRules(now, item)));
  };

  const inUse = (stock: number) => quantityIn(quotient(stock, line?.itemUseRate || 1), line?.itemUseUnit);
  const facts: (Fact | false)[] = [
    [
      $t({ defaultMessage: '标准售价' }),
      goods &&
        perUnit(
          `¥${cart.requestOrderType === DIRECT_SALE ? '***' : unitPriceText(goods.itemBranchSalePrice)}`,
          goods.itemUnit,
        ),
    ],
    !!line && [
      $t({ defaultMessage: '配送价' }),
      seesPrices ? perUnit(`¥${unitPriceText(line.itemUsePrice)}`, line.itemUseUnit) : '***',
    ],
    !setting.requestCenterInvenoryIgnore && [
      $t({ defaultMessage: '中心库存' }),
      goods && centreStockText(goods.itemCenterInventoryQty, inUse),
    ],
    [$t({ defaultMessage: '门店库存' }), goods && inUse(goods.itemInventoryQty ?? 0)],
    !!line && [$t({ defaultMessage: '昨日/日均销量' }), sold ?? (unread ? $t({ defaultMessage: '加载失败' }) : NONE)],
  ];
  return (
    <>
      <BoundGoods requisition={requisition} />
      <ScanEntry
        line={line && { ...line, itemUseQty: line.count }}
        goods={goods}
        facts={facts}
        quantityTitle={$t({ defaultMessage: '要货数量' })}
        onChangeQuantity={(typed) => line && put(line, scannedCount(line, quantityRules(cart, line), typed))}
        units={goods && !setting.requestOrderNotAllowEditUnit ? unitsWhileScanning(goods) : undefined}
        onChangeUnit={(unit) => line && putLines(requisition, withUseUnit(line, unit))}
        onScan={scan}
      />
    </>
  );
}

function CartButton() {
  const amount = useCart(useRequisition()).details.length;
  return (
    <HeaderOrder
      amount={amount}
      aria-label={$t({ defaultMessage: '购物车' })}
      onPress={() => navigate('vio/replenishment/cart')}
    >
      <Icon name="cart" size={scaleFont(44)} color="#fff" />
    </HeaderOrder>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/replenishment/scan-result',
  component: ScanOrder,
  options: { title: $t({ defaultMessage: '门店补货' }), headerRight: () => <CartButton /> },
});
