import type { FilterField } from '#/components/filter/filterField';
import { getDuration } from '#/components/filter/getDuration';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { auditFacts } from '#/documents/auditFacts';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { ownBranchField, stateFieldOf } from '#/documents/list/filterFields';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { useOfferDraft } from '#/documents/unfinished';
import { missionStatusTag } from '#/screens/vio/check-mission/statusTag';
import { PRESET } from '#/services/dates/presets';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { inWords } from '#/services/text/storedWords';
import { checkOrderSlice } from '#/trade/stock/count/checkOrder';
import { getMissions, type ListedTask } from '#/trade/stock/count/countingTaskService';
import { continueShelf } from '#/trade/stock/count/shelfCount';

interface Filter {
  date: number;
  /** 0 all, 2 audited, 3 and 4 counted for the first or the second time. */
  state: number;
  branch?: Option<number>;
}

const usualMissionFilter: Filter = { date: PRESET.threeDays, state: 0 };

const fields = (): FilterField<Filter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '盘点日期' }), group: dateTypes() },
  ownBranchField(),
  stateFieldOf('state', 0, [
    { value: 3, label: $t({ defaultMessage: '预盘中' }) },
    { value: 4, label: $t({ defaultMessage: '复盘中' }) },
    { value: 2, label: $t({ defaultMessage: '已审核' }) },
  ]),
];

function findMissions({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<ListedTask[]> {
  const [dateFrom, dateTo] = getDuration(filter.date);
  return getMissions({
    branchNum: filter.branch?.value ?? getSession().user.branchNum,
    orderFid: keywords,
    dateFrom,
    dateTo,
    orderState: filter.state || undefined,
    orderType: 'V2',
    ...paging(page, limit),
  });
}

const openOrders = ({ checkOrderMissionFid }: ListedTask) =>
  navigate('vio/check-mission/check-orders', { orderFid: checkOrderMissionFid });

const MissionRow = ({ mission }: { mission: ListedTask }) => (
  <DocumentRow
    number={mission.checkOrderMissionFid}
    state={missionStatusTag(mission.checkOrderStatus)}
    onPress={() => openOrders(mission)}
    facts={[
      [$t({ defaultMessage: '仓库：' }), mission.storehouseName],
      ...auditFacts(mission.state.stateCode === 1, {
        maker: mission.checkOrderCreator,
        madeAt: mission.checkOrderCreateTime,
        auditor: mission.checkOrderAuditor,
        auditedAt: mission.checkOrderAuditTime,
      }),
      [$t({ defaultMessage: '盘点范围：' }), inWords(mission.checkOrderScope)],
    ]}
    memo={[$t({ defaultMessage: '备注：' }), mission.checkOrderMemo]}
  />
);

/** Shows the counts of whole storehouses. Each counts every shelf twice. */
function Missions({ navigation }: ScreenProps) {
  const { run: goOn } = useRequest(continueShelf);
  const unfinished = { slice: checkOrderSlice, goOn };
  useOfferDraft(unfinished);
  return (
    <DocumentList<ListedTask, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入盘点任务单号' }), delay: 500 }}
      filter={{ defaultValue: usualMissionFilter, data: fields() }}
      fetch={findMissions}
      bar={<UnfinishedCard {...unfinished} />}
      keyExtractor={({ checkOrderMissionFid }) => checkOrderMissionFid}
      renderItem={(mission) => <MissionRow mission={mission} />}
    />
  );
}

function AddMission() {
  const mayAdd = useMay('盘点任务编辑');
  const action = {
    title: $t({ defaultMessage: '新增盘点任务' }),
    onPress: () => navigate('vio/check-mission/check-preselect'),
  };
  return mayAdd && <HeaderOperators collapsed actions={[action]} />;
}

export const StackScreen = defineScreen({
  name: 'vio/check-mission/missions',
  component: Missions,
  options: { title: $t({ defaultMessage: '盘点任务' }), headerRight: () => <AddMission /> },
});
