import { CollapseCard } from '#/components/page/CollapseCard';
import type { Fact } from '#/documents/DocumentRow';
import { InfoCard } from '#/documents/InfoCard';
import { $t } from '#/services/text/intl';
import type { Cart } from '#/trade/requisition/cart';

interface Goods {
  count: number;
  amount: number;
}

interface Props {
  order: Cart;
  /** Absent if the goods aren't shown. */
  ordered?: Goods;
  received?: Goods;
}

const goodsText = (title: string, { count, amount }: Goods): Fact => [
  title,
  $t({ defaultMessage: '品项 {count} 数量 {amount}' }, { count, amount }),
];

/** Shows the dates of an order, and the arrived part. */
export function OrderInfo({ order, ordered, received }: Props) {
  const { inDate, requestOrderPurchaseDate: due } = order;
  return (
    <>
      <CollapseCard
        title={$t({ defaultMessage: '订单编号：{orderFid}' }, { orderFid: order.orderFid })}
        defaultActive={false}
      >
        <InfoCard
          facts={[
            [$t({ defaultMessage: '订货门店：' }), order.branchName],
            [$t({ defaultMessage: '审核时间：' }), order.orderAuditTime],
            !!order.sendDate && [$t({ defaultMessage: '配送时间：' }), order.sendDate],
            !!inDate && [$t({ defaultMessage: '收货时间：' }), inDate],
          ]}
        />
      </CollapseCard>
      {ordered && received && (
        <InfoCard
          facts={[
            !!inDate && [$t({ defaultMessage: '收货时间' }), inDate.slice(0, 10)],
            !inDate &&
              !!due && [
                $t({ defaultMessage: '配送时间' }),
                $t({ defaultMessage: '预计{date}送达' }, { date: due.slice(0, 10) }),
              ],
            goodsText($t({ defaultMessage: '订货' }), ordered),
            goodsText($t({ defaultMessage: '到货' }), received),
          ]}
        />
      )}
    </>
  );
}
