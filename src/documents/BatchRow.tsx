import dayjs from 'dayjs';
import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import { choose } from '#/components/overlay/ask';
import { Text } from '#/components/text/Text';
import { getBatchItemLots, type ItemBatch } from '#/services/goods/goodsService';
import type { OrderLine } from '#/services/goods/records';
import { LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** A batch of the stock, with the fields that a line takes from it. */
interface LineBatch {
  orderDetailBatchId: number;
  itemLotNumber: string;
  itemProductDate: string;
  itemTare?: number;
}

const numberOf = ({ lotProducingDate }: ItemBatch): string => dayjs(lotProducingDate).format('YYYYMMDDHHmmss');

interface Props {
  line: Pick<OrderLine, 'itemNum' | 'itemCostMode' | 'itemLotNumber'>;
  storehouseNum: number;
  onChange: (batch: LineBatch) => void;
}

/** Chooses the batch, by its production date, for goods that a supermarket keeps first-in first-out. */
export function BatchRow({ line, storehouseNum, onChange }: Props) {
  const isOffered =
    useSession(({ user }) => user.branchProduct === LICENSE_SUPERMARKET) && line.itemCostMode === '先进先出法';
  const { run } = useRequest(
    async () => {
      const batches = await getBatchItemLots({ itemNum: line.itemNum, storehouseNum });
      if (!batches?.length) throw new Error($t({ defaultMessage: '暂无批次' }));
      return batches;
    },
    {
      onSuccess: async (batches) => {
        const options = batches.map((batch) => ({ label: numberOf(batch), value: batch }));
        const batch = await choose($t({ defaultMessage: '选择批次' }), options);
        if (!batch) return;
        onChange({
          orderDetailBatchId: batch.pri,
          itemLotNumber: numberOf(batch),
          itemProductDate: batch.lotProducingDate,
          itemTare: batch.lotTare,
        });
      },
    },
  );
  if (!isOffered) return null;
  return (
    <ListItem
      title={$t({ defaultMessage: '批次' })}
      extra={
        line.itemLotNumber || (
          <Text size="h3" color="light">
            {$t({ defaultMessage: '请选择' })}
          </Text>
        )
      }
      arrow
      onPress={() => void run()}
    />
  );
}
