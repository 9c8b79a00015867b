import type { FilterField } from '#/components/filter/filterField';
import { timesOf } from '#/components/filter/getDuration';
import { useRequest } from '#/components/hooks/useRequest';
import { CameraScanner } from '#/components/media/CameraScanner';
import { tellFailure } from '#/components/overlay/tellFailure';
import { pickOptions } from '#/components/picker/pickers';
import { Scanner } from '#/devices/scanner/Scanner';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { stateField } from '#/documents/list/filterFields';
import type { Show } from '#/documents/loadDraft';
import { signedAt } from '#/documents/signatures';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { readStorehouses } from '#/services/branch/branches';
import { PRESET } from '#/services/dates/presets';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { receiversOfCentre } from '#/trade/transfer/out/receivers';
import { transferState } from '#/trade/transfer/out/transferDocument';
import { storehouseReviewSlice, type TransferOutOrder } from '#/trade/transfer/out/transferOut';
import { getTransferOutOrders } from '#/trade/transfer/out/transferOutService';
import { openReview, openScannedReview, resumeStorehouseReview } from '#/trade/transfer/review/storehouseReviewKind';

interface Filter {
  date: number;
  /** 0 all, 1 pending, 2 audited. */
  state: number;
  storehouses: Option<number>[];
}

const usualReviewFilter: Filter = { date: PRESET.threeDays, state: 0, storehouses: [] };

const pickStorehouses = ({ storehouses }: Filter) =>
  pickOptions<number>({
    title: $t({ defaultMessage: '选择仓库' }),
    value: storehouses,
    fetch: async () =>
      (await readStorehouses(getSession().user.branchNum)).map(({ storehouseNum, storehouseName }) => ({
        value: storehouseNum,
        label: storehouseName,
      })),
  });

const fields = (): FilterField<Filter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '调出日期' }), group: dateTypes() },
  stateField('state'),
  { key: 'storehouses', type: 'multi-select', label: $t({ defaultMessage: '仓库' }), group: pickStorehouses },
];

function findOrders({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<TransferOutOrder[]> {
  return getTransferOutOrders(page, limit, {
    orderFid: keywords,
    ...timesOf(filter.date),
    orderState: filter.state,
    branchNums: receiversOfCentre(),
    outBranchNum: getSession().user.branchNum,
    storehouseNums: filter.storehouses.map(({ value }) => value),
  });
}

const OrderRow = ({ order, onPress }: { order: TransferOutOrder; onPress: () => void }) => (
  <DocumentRow
    number={order.orderFid}
    isReversed={order.repealFlag || order.antiFlag}
    state={transferState(order)}
    onPress={onPress}
    facts={[[$t({ defaultMessage: '调往门店：' }), order.branchName], signedAt(order)]}
    memo={[$t({ defaultMessage: '备注：' }), order.orderMemo]}
  />
);

/** Shows the transfers that the storehouse reviews before the goods leave. */
function StorehouseReviews({ navigation }: ScreenProps) {
  const opening = { toast: $t({ defaultMessage: '加载中' }), onSuccess: (show: Show) => show() };
  const { run: open } = useRequest((orderFid: string) => openReview(orderFid), opening);
  const { run: goOn } = useRequest(resumeStorehouseReview, opening);
  const { run: openScanned } = useRequest(openScannedReview, {
    ...opening,
    onError: (error) => {
      tellFailure(error);
      void Scanner.error(undefined, 'wtn');
    },
  });
  const scan = async (code: string) => {
    if (await openScanned(code)) void Scanner.success();
  };

  return (
    <DocumentList<TransferOutOrder, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '请输入调出单号查询' }), onScan: scan, scansAbove: true }}
      filter={{ defaultValue: usualReviewFilter, data: fields() }}
      bar={<UnfinishedCard slice={storehouseReviewSlice} goOn={() => goOn()} />}
      fetch={findOrders}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => <OrderRow order={order} onPress={() => void open(order.orderFid)} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/storehouse-review/orders',
  component: StorehouseReviews,
  options: { title: $t({ defaultMessage: '调出单复核' }), headerRight: () => <CameraScanner /> },
});
