import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { InfoCard } from '#/documents/InfoCard';
import { OrderNotes } from '#/documents/OrderNotes';
import { navigate } from '#/services/navigation/rootNavigation';
import { yuanText } from '#/services/numbers/moneyText';
import { sum } from '#/services/numbers/round';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { SellerAndPayment } from '#/trade/wholesale/SellerAndPayment';
import { changeSale, isSalePending, SALE_PRICE, type Sale, useSaleOrder } from '#/trade/wholesale/sale/sale';
import { saleMoney } from '#/trade/wholesale/sale/saleKind';
import { getWholesaleClientMoney } from '#/trade/wholesale/wholesaleService';

/** The client with its remaining credit, and the payment of a sale. */
export function SaleHead({ sale, isEditable }: { sale: Sale; isEditable: boolean }) {
  const order = useSaleOrder(sale);
  const { branchNum, clientFid, details } = order;
  const waits = isSalePending(order);
  // Delivered wholesale orders show it, too. They have no number of a sale.
  const showsCredit = waits || !order.orderFid;
  const { data: account } = useLoad(
    async () => (clientFid && showsCredit ? getWholesaleClientMoney({ branchNum, clientFid }) : undefined),
    [branchNum, clientFid, showsCredit],
    { onError: tellFailure },
  );
  const seesPrices = useMay(SALE_PRICE);
  const { clientCreditLimit: credit = 0, clientMoney: balance = 0 } = account ?? {};
  const choosePayment = () =>
    navigate('whs/wholesale-out/pay', {
      order,
      money: saleMoney(details),
      onChange: isEditable ? (payment) => changeSale(sale, payment) : undefined,
    });
  return (
    <>
      <InfoCard
        facts={[
          !!order.orderFid && [$t({ defaultMessage: '单据号' }), order.orderFid],
          [$t({ defaultMessage: '客户' }), order.clientName],
          [$t({ defaultMessage: '仓库' }), order.storehouseName],
          showsCredit && [$t({ defaultMessage: '信用额度' }), account && yuanText(credit)],
          showsCredit && [$t({ defaultMessage: '客户余额' }), account && yuanText(balance)],
          showsCredit && [$t({ defaultMessage: '授信余额' }), account && yuanText(sum([credit, balance]))],
          !!order.bookedPayMoney && [
            $t({ defaultMessage: '订单已付' }),
            seesPrices ? yuanText(order.bookedPayMoney) : '***',
          ],
          !waits &&
            !!order.orderAuditTime && [
              $t({ defaultMessage: '审核人' }),
              joined(' ', order.orderAuditor, order.orderAuditTime),
            ],
        ]}
      />
      <OrderNotes
        order={order}
        onChange={(changes) => changeSale(sale, changes)}
        editable={isEditable}
        imagesTitle={$t({ defaultMessage: '附件' })}
      >
        <SellerAndPayment
          order={order}
          isEditable={isEditable}
          onChange={(salesman) => changeSale(sale, salesman)}
          payment={{ type: order.paymentType, money: order.payMoney, discount: order.payDiscount }}
          priceRight={SALE_PRICE}
          openPayment={choosePayment}
        />
      </OrderNotes>
    </>
  );
}
