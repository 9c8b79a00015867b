import dayjs from 'dayjs';
import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import type { GoodsRecord } from '#/services/goods/records';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getDeliveryInRecord, getDeliveryRecord } from '#/trade/transfer/application/innerOrderService';
import type { InnerOrder } from '#/trade/transfer/application/internalApply';

interface Props {
  item: GoodsRecord;
  order: InnerOrder;
}

/** Returns the transfers of a product in the last three months, the newest first. */
async function readDeliveries({ item, order }: Props) {
  const isTransferIn = order.innerOrderType === '直调申请';
  const query = {
    dateFrom: dayjs().subtract(3, 'month').format('YYYY-MM-DD'),
    dateTo: dayjs().format('YYYY-MM-DD'),
    dateType: '审核时间',
    unitType: '常用单位',
    itemNums: item.itemNum,
    branchNum: getSession().user.branchNum,
    inBranchNum: order.branchNum,
  } as const;
  const found = isTransferIn
    ? await getDeliveryInRecord(query)
    : await getDeliveryRecord({ ...query, outBranchNum: order.outBranchNum });
  return { item, records: [...found].reverse(), isTransferIn, showPrice: !order.innerOrderDirectFlag };
}

/** Opens the transfers of an application's product. */
export function DeliveryRecordsItem(props: Props) {
  const { run: open } = useRequest(readDeliveries, {
    onSuccess: (found) => navigate('vio/center-internal-apply/record', found),
  });
  return <ListItem title={$t({ defaultMessage: '配送记录' })} arrow onPress={() => void open(props)} />;
}
