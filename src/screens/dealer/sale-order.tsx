import { useState } from 'react';
import type { FooterAction } from '#/components/button/ButtonGroup';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { useReturn } from '#/components/hooks/useReturn';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { useSharePdf } from '#/documents/useSharePdf';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { moneyText } from '#/services/numbers/moneyText';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { salePdf } from '#/trade/wholesale/documentPdf';
import { getDealerItems } from '#/trade/wholesale/portal/dealerService';
import { readBookedPay } from '#/trade/wholesale/sale/bookingOfSale';
import { SALE_PRICE } from '#/trade/wholesale/sale/sale';
import { getSaleOrder } from '#/trade/wholesale/sale/saleService';
import { WholesaleFooter } from '#/trade/wholesale/WholesaleFooter';
import { WholesaleLineCard } from '#/trade/wholesale/WholesaleLineCard';
import { type WholesaleLine, wholesaleLineKey } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';

export interface Params {
  /** The sale's number. */
  id: string;
}

const PENDING = 1;
const AUDITED = 3;

/** Returns the current goods of a line for the client. */
async function goodsOf(order: WholesaleSaleOrder, item: WholesaleLine) {
  const { clientFid, storehouseNum, branchNum } = order;
  const [goods] = await getDealerItems(' ', 1, 1, {
    clientFid,
    storehouseNum,
    branchNum,
    itemNumString: String(item.itemNum),
    queryAll: true,
    queryInventory: true,
    queryCategoryParam: true,
    filterType: undefined,
    taskType: undefined,
    orderType: undefined,
    queryCenterInventory: undefined,
  });
  return { item, goods, order };
}

interface Props {
  navigation: ScreenNavigation;
  order: WholesaleSaleOrder;
  /** Whether the client may apply for a return, as far as known. */
  isClaimable: boolean;
}

/** Shows a sale to the client. */
function Sale({ navigation, order, isClaimable }: Props) {
  const { stateCode } = order.state;
  const seesPrices = may(SALE_PRICE);
  const [showsPayment, setShowsPayment] = useState(false);
  const share = useSharePdf(() => salePdf(order.branchNum, order.orderFid));
  useHeaderActions(navigation, seesPrices ? [share] : undefined);
  const { run: openLine } = useRequest((item: WholesaleLine) => goodsOf(order, item), {
    toast: $t({ defaultMessage: '加载中' }),
    onSuccess: ({ goods, ...line }) =>
      goods
        ? navigate('dealer/sale-order-detail', { goods, ...line })
        : Modal.error($t({ defaultMessage: '未查询到相关商品' })),
  });

  const actions: (FooterAction | false)[] = [
    stateCode === PENDING && {
      text: $t({ defaultMessage: '待审核' }),
      type: 'warning',
      disabled: true,
      onPress: () => {},
    },
    stateCode === AUDITED &&
      may('售后申请') && {
        text: $t({ defaultMessage: '申请售后' }),
        type: 'primary',
        disabled: !isClaimable,
        onPress: () => navigate('dealer/inner-order', { id: order.orderFid }),
      },
  ];
  return (
    <DocumentScreen
      lines={order.details}
      keyExtractor={wholesaleLineKey}
      renderLine={(line) => (
        <WholesaleLineCard
          line={line}
          editable={false}
          disabled
          priceAuthority={SALE_PRICE}
          onPress={() => void openLine(line)}
        />
      )}
      head={<SaleHead order={order} />}
      footer={(shown) => (
        <>
          {showsPayment && (
            <InfoCard
              facts={[
                [$t({ defaultMessage: '付款金额(¥)：' }), moneyText(order.payMoney ?? 0)],
                !!order.bookedPayMoney && [$t({ defaultMessage: '订单已付' }), moneyText(order.bookedPayMoney)],
                [$t({ defaultMessage: '折扣金额(¥)：' }), moneyText(order.payDiscount ?? 0)],
              ]}
            />
          )}
          <WholesaleFooter
            lines={shown}
            priceRight={SALE_PRICE}
            onPress={stateCode === PENDING ? undefined : () => setShowsPayment(!showsPayment)}
            actions={actions}
          />
        </>
      )}
    />
  );
}

const SaleHead = ({ order }: { order: WholesaleSaleOrder }) => (
  <InfoCard
    title={order.orderFid}
    facts={[
      [$t({ defaultMessage: '客户' }), order.clientName],
      [$t({ defaultMessage: '出货仓库' }), order.storehouseName],
      [$t({ defaultMessage: '下单人' }), order.orderCreator],
      [$t({ defaultMessage: '下单时间' }), order.orderCreateTime],
      order.state.stateCode >= AUDITED && [$t({ defaultMessage: '审核人' }), order.orderAuditor],
      order.state.stateCode >= AUDITED && [$t({ defaultMessage: '审核时间' }), order.orderAuditTime],
      [$t({ defaultMessage: '单据备注：' }), order.orderMemo],
    ]}
  />
);

function SaleScreen({ navigation, route }: ScreenProps<Params>) {
  const { id } = route.params;
  const sale = useLoad(async () => {
    const order = await getSaleOrder(id, { queryNoAllowReturn: true });
    return { ...order, bookedPayMoney: await readBookedPay(order) };
  }, [id]);
  // The client may have applied since, which is possible once. If this request fails, the state is unknown.
  useReturn(navigation, () => void sale.reload());
  const isKnown = !sale.isLoading && sale.error === undefined;
  return (
    <Loaded from={sale}>
      {(order) => <Sale navigation={navigation} order={order} isClaimable={isKnown && !order.generatedInnerOrder} />}
    </Loaded>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'dealer/sale-order',
  component: SaleScreen,
  options: { title: $t({ defaultMessage: '订单详情' }) },
});
