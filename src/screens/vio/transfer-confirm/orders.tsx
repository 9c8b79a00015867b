import { useRef, useState } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import type { FilterField } from '#/components/filter/filterField';
import { getDuration } from '#/components/filter/getDuration';
import { useRequest } from '#/components/hooks/useRequest';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Scanner } from '#/devices/scanner/Scanner';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow, type StateTag } from '#/documents/DocumentRow';
import { goodsField } from '#/documents/list/filterFields';
import { redOrderField } from '#/documents/list/redOrderField';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { mayReplace } from '#/documents/unfinished';
import {
  findInOrders,
  findOutOrders,
  type ListedWaitingOrder,
  type Origin,
  type WaitingFilter,
} from '#/screens/vio/transfer-confirm/waitingOrders';
import { PRESET } from '#/services/dates/presets';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dateTypes } from '#/services/text/sharedEnums';
import { inWords } from '#/services/text/storedWords';
import { getWMSOrder } from '#/trade/transfer/in/chainTransferService';
import { beginReceipt, continueTransferReceipt, showReceipt } from '#/trade/transfer/in/openReceipt';
import type { WaitingOrder } from '#/trade/transfer/in/readReceipt';
import { transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';
import { packedPieces } from '#/trade/transfer/in/transferInList';
import { useBatchMode } from '#/trade/transfer/useBatchMode';

export interface Params extends Origin {
  /** 0 shows transfer-in orders, anything else transfer-out orders. */
  type?: number;
  date?: number;
}

const usualWaitingFilter: WaitingFilter = { date: PRESET.threeDays, filterRedOrder: true };

const fields = (): FilterField<WaitingFilter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '调出日期' }), group: dateTypes() },
  goodsField(),
  redOrderField(),
];

const LOOKS = { 1: 'warning', 2: 'process', 3: 'disabled' } as const satisfies Record<number, StateTag['type']>;

const WaitingRow = ({ order, onPress }: { order: ListedWaitingOrder; onPress: () => void }) => (
  <DocumentRow
    number={order.orderFid}
    isReversed={order.repealFlag || order.antiFlag}
    state={{ type: LOOKS[order.orderStateType], text: inWords(order.orderStateText) }}
    facts={[
      [$t({ defaultMessage: '调出门店：' }), order.outBranchName],
      !!order.outOrderFid && [$t({ defaultMessage: '调出单号：' }), order.outOrderFid],
      [$t({ defaultMessage: '制单时间：' }), order.orderCreateTime],
      packedPieces({ ...order, details: [] }),
    ]}
    memo={[$t({ defaultMessage: '备注：' }), order.orderMemo]}
    onPress={onPress}
  />
);

const waits = ({ orderStateType }: ListedWaitingOrder): boolean => orderStateType !== 3;

/** Returns the order with the scanned number, if it isn't older than a month. */
async function findScanned(code: string, origin: Origin): Promise<ListedWaitingOrder> {
  const query = {
    page: 1,
    limit: 1,
    keywords: code,
    filter: { date: getDuration(PRESET.month), filterRedOrder: false },
  };
  const [found] = await (code.startsWith('MO') ? findOutOrders(query, origin) : findInOrders(query));
  if (!found) throw new Error($t({ defaultMessage: '未查询到相关单据' }));
  return found;
}

/** Returns the sender of a waiting order. Only documents of one branch can be received together. */
const senderOf = (order: ListedWaitingOrder): number | undefined => (waits(order) ? order.outBranchNum : undefined);

/** Returns the ways into a receipt: the unfinished one, and one of chosen orders. */
function useReceiving(options: Parameters<typeof useRequest<[], void>>[1]) {
  const { run: begin } = useRequest(beginReceipt, options);
  const { run: goOn } = useRequest(continueTransferReceipt, options);
  const unfinished = { slice: transferConfirmSlice, goOn };
  const open = async (orders: readonly WaitingOrder[]) => {
    const about = orders.length === 1 ? orders[0]?.orderFid : undefined;
    if (await mayReplace(unfinished, { about })) await begin(orders);
  };
  return { unfinished, open };
}

function TransferConfirmOrders({ navigation, route }: ScreenProps<Params>) {
  const { type, date, outInState, outBranchNotRdc } = route.params ?? {};
  const origin = { outInState, outBranchNotRdc };
  const usesInOrders = useSession(({ setting }) => setting.branchReceiveUseInOrder);
  const batch = useBatchMode();
  const [openTab, setOpenTab] = useState(type === 0 ? 'in' : 'out');
  /** Whether the list may choose its first tab itself. */
  const isOpenedFreely = useRef(usesInOrders && type === undefined);
  const newest = useRef<object>(undefined);
  const loading = {
    toast: $t({ defaultMessage: '加载中' }),
    onSuccess: () => {
      batch.close();
      showReceipt();
    },
  };

  const pressed = useReceiving(loading);
  const refuse = (error: unknown) => {
    tellFailure(error);
    void Scanner.error();
  };
  const scanned = useReceiving({
    ...loading,
    onSuccess: () => {
      loading.onSuccess();
      void Scanner.success();
    },
    onError: refuse,
  });

  const { run: lookUp } = useRequest(
    async (code: string) => {
      const isOrder = code.startsWith('MO') || (usesInOrders && code.startsWith('MI'));
      if (isOrder) return { order: await findScanned(code, origin) };
      return { items: await getWMSOrder({ wmsLabel: code, branchNum: getSession().user.branchNum }) };
    },
    { toast: loading.toast, onError: refuse },
  );
  const scan = async (code: string) => {
    const found = await lookUp(code);
    if (!found) return;
    if (found.order) return scanned.open([found.order]);
    void Scanner.success();
    navigate('vio/transfer-confirm/wms-scan-result', { code, items: found.items });
  };

  const find = async ({ tab, ...query }: DocumentQuery<WaitingFilter>) => {
    const mayChoose = isOpenedFreely.current;
    isOpenedFreely.current = false;
    newest.current = query;
    if (tab ? tab === 'in' : type === 0) return findInOrders(query);
    const found = await findOutOrders(query, origin);
    // Opens the tab with waiting orders, unless the user has gone on to a search or another tab meanwhile.
    const waitsInside = mayChoose && !found.some(waits) && (await findInOrders(query)).some(waits);
    if (waitsInside && newest.current === query) setOpenTab('in');
    return found;
  };

  return (
    <DocumentList<ListedWaitingOrder, WaitingFilter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入单号或调出门店查询' }), onScan: scan }}
      filter={{
        defaultValue: usualWaitingFilter,
        initialValue: { ...usualWaitingFilter, ...(date && { date }) },
        data: fields(),
      }}
      tabs={
        usesInOrders
          ? [
              { key: 'out', title: $t({ defaultMessage: '调出单' }) },
              { key: 'in', title: $t({ defaultMessage: '调入单' }) },
            ]
          : undefined
      }
      openTab={openTab}
      fetch={find}
      bar={<UnfinishedCard {...pressed.unfinished} />}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => <WaitingRow order={order} onPress={() => void pressed.open([order])} />}
      selection={batch.selection(senderOf, pressed.open)}
      footer={<ActionFooter left={null} actions={[batch.begin]} />}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/transfer-confirm/orders',
  component: TransferConfirmOrders,
  options: { title: $t({ defaultMessage: '调拨收货' }) },
});
