import dayjs from 'dayjs';
import { useRef } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { useInterval } from '#/components/hooks/useInterval';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { useNewDay, useToday } from '#/components/hooks/useToday';
import type { ListViewRef } from '#/components/list/ListView';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { tellFailure } from '#/components/overlay/tellFailure';
import { supplierOptions } from '#/components/picker/optionPickers';
import { pickDepartment } from '#/components/picker/pickers';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DayChip } from '#/screens/wms/direct-receipt/DayChip';
import { TaskCard } from '#/screens/wms/direct-receipt/TaskCard';
import { WHOLE_LIST } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { confirmDay, dayQuery, readBusinessDay } from '#/trade/warehouse/directReceipt/directReceipts';
import { ALL_DEPARTMENTS, DIRECT_GOODS } from '#/trade/warehouse/directReceipt/receiveTask';
import { getReceiveTasks, type ReceiveTask } from '#/trade/warehouse/directReceipt/receiveTaskService';
import { mapItemWithId } from '#/trade/warehouse/warehouse';

const AN_HOUR = 3_600_000;

interface Filter {
  /** "YYYY-MM-DD"; the centre's business day unless given. */
  wmsBizday?: string;
  department?: Option;
  queryStateName: string;
  /** One supplier at most. */
  supplier: Option<number>[];
}

type Listed = ReceiveTask & { _id: string };

const allDepartments = (): Option => ({ label: $t({ defaultMessage: '所有部门' }), value: ALL_DEPARTMENTS });

async function departmentOption(chosen: Option | undefined): Promise<Option | undefined> {
  const picked = await pickDepartment({ value: chosen && { posItemDepartmentName: chosen.value } });
  return picked && { label: picked.posItemDepartmentName, value: picked.posItemDepartmentName };
}

const fields = (businessDay: string): FilterField<Filter>[] => [
  {
    key: 'wmsBizday',
    label: $t({ defaultMessage: '采配日' }),
    render: ({ wmsBizday = businessDay }, change) => <DayChip value={wmsBizday} onChange={change} />,
  },
  {
    key: 'department',
    type: 'select',
    label: $t({ defaultMessage: '部门' }),
    group: ({ department }) => departmentOption(department),
    after: ({ department }) => ({ department: department ?? allDepartments() }),
  },
  {
    key: 'queryStateName',
    type: 'radio',
    label: $t({ defaultMessage: '收货状态' }),
    group: [
      { value: '', label: $t({ defaultMessage: '全部' }) },
      { value: '未收货', label: $t({ defaultMessage: '未收货' }) },
      { value: '部分收货', label: $t({ defaultMessage: '部分收货' }) },
      { value: '全部收货', label: $t({ defaultMessage: '全部收货' }) },
      { value: '已生成收货单', label: $t({ defaultMessage: '已生成收货单' }) },
      { value: '未生成收货单', label: $t({ defaultMessage: '未生成收货单' }) },
    ],
  },
  {
    key: 'supplier',
    type: 'multi-select',
    label: $t({ defaultMessage: '供应商' }),
    group: ({ supplier }) => supplierOptions(supplier, { multiple: false }),
  },
];

function openTask(task: ReceiveTask): void {
  if (task.receiveTaskModel !== DIRECT_GOODS) Toast.info($t({ defaultMessage: '非直配商品不允许收货' }));
  else if (task.wmsReceiveTaskDetailList?.length === 1) navigate('wms/direct-receipt/edit', { order: task });
  else navigate('wms/direct-receipt/supplier-detail', { gooditem: task });
}

/** Shows the suppliers' deliveries to the centre on a day. */
function ReceiveTasks({ navigation }: ScreenProps) {
  const today = useToday();
  const { data: businessDay = today, reload } = useLoad(readBusinessDay, [], { onError: tellFailure });
  useNewDay(() => void reload());
  // The business day of the centre may begin hours after midnight.
  useInterval(() => void reload(), AN_HOUR);
  const list = useRef<ListViewRef<Listed>>(null);
  /** The scanned code, for one query. */
  const scanned = useRef<string>(undefined);
  const askedCode = useRef<string>(undefined);
  const shown = useRef<DocumentQuery<Filter>>(undefined);

  const queryOf = ({ keywords, filter }: DocumentQuery<Filter>) => ({
    wmsBizday: dayjs(filter.wmsBizday ?? businessDay).format('YYYYMMDD'),
    itemKeyword: keywords,
    department: filter.department?.value,
  });
  const fetch = async (query: DocumentQuery<Filter>): Promise<Listed[]> => {
    shown.current = query;
    askedCode.current = scanned.current;
    scanned.current = undefined;
    const { queryStateName, supplier } = query.filter;
    const supplierName = supplier[0]?.label ?? '';
    const tasks = await getReceiveTasks({
      ...dayQuery(queryOf(query)),
      queryStateName,
      supplierName,
      itemBarCode: askedCode.current,
    });
    return tasks.map((task, index) => mapItemWithId(task, String(index)));
  };
  const searchCode = (code: string) => {
    scanned.current = code;
    return list.current?.fetch();
  };

  const { run: complete } = useRequest(
    async (query: DocumentQuery<Filter>) => confirmDay(queryOf(query), query.filter.supplier[0]?.value),
    { onSuccess: () => Toast.success($t({ defaultMessage: '生成收货任务成功' }), 2) },
  );
  const askAndComplete = async () => {
    if (!shown.current) return;
    const title = $t({ defaultMessage: '收货完成' });
    // The warehouse ignores the chosen state and the scanned code.
    const hidesTasks = !!shown.current.filter.queryStateName || !!askedCode.current;
    const question = hidesTasks
      ? $t({ defaultMessage: '列表只显示了部分任务，收货完成将包括当日未显示的任务。您确定全部完成吗?' })
      : $t({ defaultMessage: '您确定收货已完成吗?' });
    const ok = hidesTasks ? $t({ defaultMessage: '全部完成' }) : undefined;
    if (await confirm(question, { title, ok })) void complete(shown.current);
  };

  return (
    <DocumentList<Listed, Filter>
      ref={list}
      navigation={navigation}
      search={{
        placeholder: $t({ defaultMessage: '点击输入商品名称、代码或速记码' }),
        delay: 800,
        onScan: searchCode,
      }}
      filter={{
        defaultValue: { department: allDepartments(), queryStateName: '', supplier: [] },
        data: fields(businessDay),
      }}
      inputs={[businessDay]}
      fetch={fetch}
      limit={WHOLE_LIST}
      keyExtractor={({ _id }) => _id}
      renderItem={(task) => <TaskCard task={task} onPress={() => openTask(task)} />}
      footer={<ConfirmFooter onPress={() => void askAndComplete()}>{$t({ defaultMessage: '收货完成' })}</ConfirmFooter>}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'wms/direct-receipt/orders',
  component: ReceiveTasks,
  options: { title: $t({ defaultMessage: '直配收货' }) },
});
