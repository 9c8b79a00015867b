import { useState } from 'react';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields } from '#/components/form/FormFields';
import { type FormGroup, picked } from '#/components/form/formRows';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { tellFailure } from '#/components/overlay/tellFailure';
import { TabBar } from '#/components/page/TabBar';
import { editImages } from '#/components/picker/pickers';
import { useWaitToast } from '#/components/picker/useOffer';
import { confirmKnowing } from '#/documents/auditQuestion';
import type { Fact } from '#/documents/DocumentRow';
import { isSameRecord } from '#/services/documents/changes';
import { quantityIn } from '#/services/documents/quantityText';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { confirmLine, findStorehouses, readDelivered, receive } from '#/trade/warehouse/directReceipt/directReceipts';
import {
  beginReceiving,
  missingInReceiving,
  type ReceivingMode,
  type TaskReceiving,
  usualStorehouse,
  withWeight,
} from '#/trade/warehouse/directReceipt/receiveTask';
import type { ReceiveTask, WarehouseStorehouse } from '#/trade/warehouse/directReceipt/receiveTaskService';

export interface Params {
  /** A task with the line that is received. */
  order: ReceiveTask;
}

const rows = (
  draft: TaskReceiving,
  storehouses: readonly WarehouseStorehouse[],
  usualStorehouseNum?: number,
): FormGroup<TaskReceiving>[] => [
  {
    rows: [
      {
        type: 'number',
        title: $t({ defaultMessage: '实收量' }),
        required: true,
        emptyAs: 'nothing',
        precision: 4,
        field: 'receiveTaskDetailUseQty',
        follow: (before, receiveTaskDetailUseQty) => withWeight(before, { receiveTaskDetailUseQty }),
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '实收重量' }),
        required: true,
        emptyAs: 'nothing',
        precision: 4,
        field: 'receiveTaskDetailBaseQty',
        follow: (_, receiveTaskDetailBaseQty) => ({ receiveTaskDetailBaseQty, isWeighed: true }),
      },
      {
        type: 'options',
        title: $t({ defaultMessage: '收货仓库' }),
        required: true,
        options: storehouses.map(({ storehouseNum, storehouseName }) => ({
          value: storehouseNum,
          label: storehouseName,
        })),
        value: draft.receiveTaskDetailToStorehouseNum ?? usualStorehouseNum,
        follow: (_, chosen) => ({ receiveTaskDetailToStorehouseNum: Number(chosen) }),
      },
    ],
  },
  {
    rows: [
      {
        type: 'number',
        title: $t({ defaultMessage: '换算率' }),
        emptyAs: 'nothing',
        precision: 4,
        bounds: [0],
        field: 'receiveTaskDetailUseRate',
        follow: (before, receiveTaskDetailUseRate) => withWeight(before, { receiveTaskDetailUseRate }),
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '单件皮重' }),
        emptyAs: 'nothing',
        precision: 4,
        bounds: [0],
        field: 'receiveTaskDetailPerTare',
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '赠品量' }),
        emptyAs: 'nothing',
        precision: 4,
        bounds: [0],
        field: 'receiveTaskDetailPresentQty',
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '筐价' }),
        emptyAs: 'nothing',
        precision: 4,
        bounds: [0],
        field: 'receiveTaskDetailBasketPrice',
      },
      {
        type: 'text',
        title: $t({ defaultMessage: '备注' }),
        placeholder: $t({ defaultMessage: '填写备注' }),
        field: 'receiveTaskDetailMemo',
      },
      {
        type: 'choice',
        title: $t({ defaultMessage: '图片' }),
        text: String(draft.images.filter(({ deleted }) => !deleted).length),
        open: () => picked(editImages({ images: draft.images }), (_, images) => ({ images })),
      },
    ],
  },
];

/** Records a supplier's delivery of one product. */
function ReceiveLine({ navigation, route }: ScreenProps<Params>) {
  const { order } = route.params;
  const line = order.wmsReceiveTaskDetailList[0]!;
  const [begun] = useState(() => ({ append: beginReceiving(line, 'append'), update: beginReceiving(line, 'update') }));
  const [drafts, setDrafts] = useState(begun);
  const [mode, setMode] = useState<ReceivingMode>('append');
  const draft = drafts[mode];
  const isChanged = !isSameRecord(drafts, begun);
  const letGo = useKeepChanges(isChanged);

  const { data: storehouses = [], isLoading, reload } = useLoad(findStorehouses, [], { onError: tellFailure });
  useWaitToast(isLoading);
  const { data: delivered } = useLoad(() => readDelivered(line), [line]);
  const usualStorehouseNum = usualStorehouse(line, storehouses);
  const chosen = draft.receiveTaskDetailToStorehouseNum ?? usualStorehouseNum;
  const storehouse = storehouses.find(({ storehouseNum }) => storehouseNum === chosen);

  /** The list may fail to renew itself, so the success is told. */
  const showTasks = (success?: string) => {
    letGo();
    navigate('wms/direct-receipt/orders');
    if (success) Toast.success(success);
  };
  const { run: save } = useRequest((into: WarehouseStorehouse) => receive(mode, line, draft, into, delivered), {
    onSuccess: (what) => {
      if (what === 'received') return showTasks($t({ defaultMessage: '保存成功' }));
      showTasks();
      Modal.error(
        what === 'outdated'
          ? $t({ defaultMessage: '单据已在别处修改，请核对后再提交' })
          : $t({ defaultMessage: '上次录入的收货已经保存，如有变化请更正已收' }),
      );
    },
  });
  const check = () => {
    const missing = missingInReceiving(draft, storehouse);
    if (!missing) return void save(storehouse!);
    Toast.info(missing, 2);
    if (!storehouses.length) void reload();
  };

  const { run: complete } = useRequest(() => confirmLine(line), {
    onSuccess: () => showTasks($t({ defaultMessage: '操作成功' })),
  });
  const askAndComplete = async () => {
    const title = $t({ defaultMessage: '收货完成' });
    const question = isChanged
      ? $t({ defaultMessage: '录入的内容尚未保存，您确定收货已完成吗?' })
      : $t({ defaultMessage: '您确定收货已完成吗?' });
    const { purchaseUseQty, receiveTaskDetailUseQty = 0 } = line;
    const inUnits = (quantity: number) => quantityIn(quantity || 0, order.receiveTaskItemUseUnit);
    const facts: Fact[] = [
      [$t({ defaultMessage: '采购数量：' }), inUnits(purchaseUseQty)],
      [$t({ defaultMessage: '已收数量：' }), inUnits(receiveTaskDetailUseQty)],
    ];
    if (await confirmKnowing(question, { facts }, { title })) void complete();
  };
  useHeaderActions(
    navigation,
    [
      {
        title: $t({ defaultMessage: '查看收货明细' }),
        onPress: () =>
          navigate('wms/direct-receipt/detail', { receiveTaskFid: line.receiveTaskFid, showOneWeight: true }),
      },
      { title: $t({ defaultMessage: '收货完成' }), onPress: () => void askAndComplete() },
    ],
    { collapsed: true },
  );

  return (
    <Form>
      {!!line.receiveTaskDetailUseQty && (
        <TabBar
          tabs={[
            { key: 'append', title: $t({ defaultMessage: '继续收货' }) },
            { key: 'update', title: $t({ defaultMessage: '更正已收' }) },
          ]}
          activeTab={mode === 'append' ? 0 : 1}
          onChange={({ key }) => setMode(key as ReceivingMode)}
        />
      )}
      <ScrollView keyboardShouldPersistTaps="handled">
        <List>
          <ListItem title={order.receiveTaskItemName} extra={line.receiveTaskDetailSupplierName} />
          <ListItem
            title={$t({ defaultMessage: '采购量' })}
            extra={quantityIn(line.purchaseUseQty ?? 0, order.receiveTaskItemUseUnit)}
          />
          <ListItem title={$t({ defaultMessage: '已收量' })} extra={line.receiveTaskDetailUseQty ?? 0} />
        </List>
        <FormFields
          key={mode}
          draft={draft}
          onChange={(update) => setDrafts((now) => ({ ...now, [mode]: update(now[mode]) }))}
          groups={rows(draft, storehouses, usualStorehouseNum)}
        />
      </ScrollView>
      <ConfirmFooter onPress={check}>{$t({ defaultMessage: '保存' })}</ConfirmFooter>
    </Form>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'wms/direct-receipt/edit',
  component: ReceiveLine,
  options: { title: $t({ defaultMessage: '直配收货录入' }) },
});
