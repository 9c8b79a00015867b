import dayjs from 'dayjs';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { AdvancedOrders } from '#/trade/fund/advanceReceipt/AdvancedOrders';
import { type AdvancedBooking, wholesaleOrderFind } from '#/trade/fund/advanceReceipt/preClientSettlementService';

export interface Params {
  clientFids: string[];
  branchNum: number;
  value?: readonly AdvancedBooking[];
  onChange: (orders: AdvancedBooking[], amount: number) => void;
}

const ALL = 99_999;

/**
 * Returns the first day of the list: a month ago, or the day of the oldest chosen order, whose paid part may have
 * changed.
 */
const earliest = (chosen: readonly AdvancedBooking[]): string =>
  [
    dayjs().subtract(1, 'month').format('YYYY-MM-DD'),
    ...chosen.flatMap(({ wholesaleBookCreateTime: made }) => made?.slice(0, 10) || []),
  ].sort()[0]!;

/** Chooses the orders that a wholesale client pays in advance. */
const WholesaleOrders = ({ navigation, route }: ScreenProps<Params>) => {
  const { clientFids, branchNum, value = [], onChange } = route.params;
  return (
    <AdvancedOrders
      load={() =>
        wholesaleOrderFind({
          clientFids,
          branchNum,
          dateStart: `${earliest(value)} 00:00:00`,
          dateEnd: dayjs().format('YYYY-MM-DD 23:59:59'),
          dateType: '审核时间',
          limit: ALL,
        })
      }
      chosen={value}
      advanceOf={(book) => ({
        number: book.wholesaleBookFid,
        creator: book.wholesaleBookCreator,
        createTime: book.wholesaleBookCreateTime,
        total: book.wholesaleBookTotalMoney,
        paid: book.wholesaleBookPreMoney,
      })}
      sign="¥"
      placeholder={$t({ defaultMessage: '请输入批发单号查询' })}
      onChange={(orders, amount) => {
        closeScreen(navigation, route);
        onChange(orders, amount);
      }}
    />
  );
};

export const StackScreen = defineScreen<Params>({
  name: 'vio/pre-client-settlements/wholesale-orders',
  component: WholesaleOrders,
  options: { title: $t({ defaultMessage: '选择单据' }) },
});
