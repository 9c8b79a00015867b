import { useEffect, useState } from 'react';
import { HeaderOrder } from '#/components/header/HeaderOrder';
import { useUnitsByGoods } from '#/components/hooks/useUnitsByGoods';
import { Price } from '#/components/money/Price';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { scanItem } from '#/devices/scanner/scanItem';
import type { Fact } from '#/documents/DocumentRow';
import { ScanEntry } from '#/documents/ScanEntry';
import { messageOf } from '#/services/http/reply';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { product, quotient, round } from '#/services/numbers/round';
import { authUser } from '#/services/rules/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { BoundGoods } from '#/trade/request/BoundGoods';
import { cartSlice } from '#/trade/request/cart';
import { openItem, type RequestGoods } from '#/trade/request/requestLine';
import { getSaleInfo, type SaleInfo } from '#/trade/request/requestOrderService';
import { type AllowedCount, scannedCount } from '#/trade/request/requestQuantity';
import { putLines, readPolicies, requestPrice, useCart, useRequisition } from '#/trade/request/requisition';
import { findScanned } from '#/trade/request/scanGoods';

export interface Params {
  /** The goods that was scanned last. */
  item?: RequestGoods;
}

const { setItem } = cartSlice.actions;

/** Orders one goods after the other by scanning. */
function ScanOrder({ navigation, route }: ScreenProps<Params>) {
  const requisition = useRequisition();
  const cart = useCart(requisition);
  const setting = useSession((state) => state.setting);
  const privileges = useSession(({ user }) => user.privileges);
  const goods = route.params?.item;
  const line = goods && cart.details.get(goods.itemNum);
  const [sales, setSales] = useState<SaleInfo>({});
  const units = useUnitsByGoods(goods, { enableAssistUnit: setting.enableAssistUnit });
  const seesPrices = authUser(privileges, requestPrice(cart));

  useEffect(() => void readPolicies(requisition).catch(console.warn), [requisition]);
  const put = (item: NonNullable<typeof line>, { count, notice }: AllowedCount) => {
    if (notice) Toast.fail(notice);
    if (count === item.count) return;
    putLines(requisition, { ...item, count });
  };
  const scan = async (code: string) => {
    const found = await scanItem(findScanned(code, requisition.get()), null, code, {
      renderPrice: ({ itemTransferRate = 1, itemBranchTransferPrice = 0, itemTransferUnit }) => (
        <Price
          price={round(product(itemTransferRate, itemBranchTransferPrice), 2)}
          unit={itemTransferUnit}
          authority={requestPrice(cart)}
        />
      ),
    });
    if (!found) return;
    const { details, branchNum, requestOrderType } = requisition.get();
    const item = openItem(found, details);
    // The line is there at once; the figures follow.
    navigation.setParams({ item: found });
    put(item, scannedCount(item, requestOrderType));
    setSales({});
    getSaleInfo(found.itemNum, branchNum)
      .then(setSales)
      .catch((error) => Modal.error(messageOf(error)));
  };

  const inUse = (stock = 0) =>
    `${round(quotient(stock, line?.itemUseRate || 1), 3, 'halfUp')}${line?.itemUseUnit ?? ''}`;
  const centre = goods?.itemCenterInventoryQty;
  const named = (centre ?? 0) > 0 ? $t({ defaultMessage: '有货' }) : $t({ defaultMessage: '无货' });
  const facts: (Fact | false)[] = [
    [$t({ defaultMessage: '商品名称' }), goods?.itemName],
    [$t({ defaultMessage: '商品代码' }), goods?.itemCode],
    [$t({ defaultMessage: '规格' }), goods?.itemSpec],
    [
      $t({ defaultMessage: '标准售价' }),
      goods && `¥${cart.requestOrderType === 5 ? '***' : (goods.itemBranchSalePrice ?? '-')}/${goods.itemUnit}`,
    ],
    !!line && [
      $t({ defaultMessage: '配送价' }),
      seesPrices ? `¥${round(line.itemUsePrice, 3, 'halfUp')}/${line.itemUseUnit}` : '***',
    ],
    !setting.requestCenterInvenoryIgnore && [
      $t({ defaultMessage: '中心库存' }),
      goods && (setting.showCenterInventoryName ? named : inUse(centre)),
    ],
    [$t({ defaultMessage: '门店库存' }), goods && inUse(goods.itemInventoryQty)],
    !!line && [$t({ defaultMessage: '昨日/日均销量' }), `${sales.posYesSaleQty ?? 0}/${sales.posThreeSaleQty ?? 0}`],
  ];
  return (
    <>
      <BoundGoods requisition={requisition} />
      <ScanEntry
        line={line && { ...line, itemUseQty: line.count, itemQty: product(line.count, line.itemUseRate) }}
        facts={facts}
        quantityTitle={$t({ defaultMessage: '要货数量' })}
        onChangeQuantity={(typed) => line && put(line, scannedCount(line, cart.requestOrderType, typed))}
        units={setting.requestOrderNotAllowEditUnit ? undefined : units}
        onChangeUnit={({ label, value }) =>
          line &&
          requisition.dispatch(
            setItem({ ...line, itemUseUnit: label, itemUseRate: value, itemUsePrice: product(line.itemPrice, value) }),
          )
        }
        onScan={scan}
      />
    </>
  );
}

function CartButton() {
  const amount = useCart(useRequisition()).details.size;
  return <HeaderOrder amount={amount} onPress={() => navigate('vio/replenishment/cart')} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/replenishment/scan-result',
  component: ScanOrder,
  options: { title: $t({ defaultMessage: '门店补货' }), headerRight: () => <CartButton /> },
});
