import { useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { SwitchItem } from '#/components/input/SwitchItem';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { PickerItem } from '#/components/picker/PickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { pickCategories, pickDepartments } from '#/components/picker/pickers';
import { pickFrom } from '#/components/picker/pickFrom';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { HeaderForm } from '#/documents/HeaderForm';
import {
  type CountHeader,
  countOrderFields,
  newHeader,
  objection,
  placeOf,
  storehouseOptions,
  withMission,
  withMissionGoods,
} from '#/screens/vio/stock-taking/countHeader';
import { countScopes } from '#/screens/vio/stock-taking/countScopes';
import { PendingTransfers } from '#/screens/vio/stock-taking/PendingTransfers';
import { readStorehouses } from '#/services/branch/branches';
import { getDepartments } from '#/services/goods/goodsService';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { dispatch, getSession, useSession, useStateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { wordOptions } from '#/services/text/storedWords';
import { readCheckOrderItemConfig, saveCheckOrderItemConfig } from '#/trade/stock/carry/stockCarryService';
import { changeCountedOrder } from '#/trade/stock/count/countDocument';
import { getMission, type ListedTask } from '#/trade/stock/count/countingTaskService';
import { LeftOutItem } from '#/trade/stock/count/LeftOutItem';
import { configOf, rememberedFilters } from '#/trade/stock/count/leftOutGoods';
import { showCounting } from '#/trade/stock/count/openCount';
import { type CheckOrderUnit, stockTakingSlice } from '#/trade/stock/count/stockTaking';

const UNITS: CheckOrderUnit[] = ['基本单位', '库存单位', '配送单位', '采购单位'];

/** Returns options whose names are sent unchanged. The current one may come from a task, and be missing in the list. */
const named = <Name extends string>(names: readonly Name[], present: Name): Option<Name>[] =>
  wordOptions([...new Set([...names, present])].filter(Boolean));

const words = (names: readonly (string | undefined)[]) => names.join($t({ defaultMessage: '、' }));

/** Chooses the range, the place and the unit of a new order. */
function Preselect() {
  const user = useSession((state) => state.user);
  const storehouses = useStateOf(stockTakingSlice, (state) => state.storehouses);
  const [header, setHeader] = useState(() => newHeader(storehouses[0]));
  const { mission, category, departments, checkOrderScope, checkOrderUnit, checkOrderSnapshot } = header;
  const change = (changes: Partial<CountHeader>) => setHeader((current) => ({ ...current, ...changes }));

  // The download goes on without the storehouses if they can't be read.
  const { run: readAgain } = useRequest(() => readStorehouses(user.branchNum, { orderUserCheck: true }), {
    onSuccess(found) {
      dispatch(stockTakingSlice.actions.setState({ storehouses: found }));
      setHeader((current) => (current.storehouseNum ? current : { ...current, ...placeOf(found[0]) }));
    },
  });

  const { data } = useLoad(() => Promise.all([readCheckOrderItemConfig(), getDepartments()]), [], {
    onError: tellFailure,
  });
  const filtersOf = (begun: CountHeader) => begun.filters ?? rememberedFilters(data?.[0]) ?? [];
  const scopes = countScopes(
    user,
    data?.[1].map(({ itemDepartmentName }) => itemDepartmentName),
  );

  const { run: readMission } = useRequest(getMission);
  /** Returns the header with the goods of its task, or undefined if they can't be read. */
  const withGoods = async (begun: CountHeader): Promise<CountHeader | undefined> => {
    if (!begun.mission || begun.itemNums) return begun;
    const read = await readMission({ orderFid: begun.mission.checkOrderMissionFid });
    if (read) setHeader((current) => withMissionGoods(current, read));
    return read && withMissionGoods(begun, read);
  };
  const takeMission = ([chosen]: [mission?: ListedTask]) => {
    setHeader((current) => withMission(current, chosen));
    void withGoods(withMission(header, chosen));
  };
  const switchSnapshot = async (isOn: boolean) => {
    const text = $t({ defaultMessage: '使用库存快照，系统将记录当前库存量，盘点后的数据会和库存快照比较' });
    if (isOn && !(await confirm(text, { title: $t({ defaultMessage: '库存快照' }) }))) return;
    change({ checkOrderSnapshot: isOn });
  };
  const start = async () => {
    if (getSession().setting.applyCheckOrderNeedTask && !mission)
      return Modal.error($t({ defaultMessage: '请选择盘点任务' }));
    const begun = await withGoods(header);
    if (!begun) return;
    const filters = filtersOf(begun);
    // Stores the choice for the next order. After a failure the user chooses again next time, and an unread choice is
    // kept.
    if (begun.filters || data) void saveCheckOrderItemConfig(configOf(filters)).catch(console.warn);
    const problem = objection(begun);
    if (problem) return Modal.error(problem);
    changeCountedOrder(countOrderFields(begun, filters));
    showCounting('vio/stock-taking/goods');
  };

  return (
    <HeaderForm
      isComplete={!!header.storehouseNum && !!checkOrderUnit}
      onStart={() => void start()}
      below={<PendingTransfers />}
    >
      <PickItem
        title={$t({ defaultMessage: '盘点任务' })}
        extra={mission?.checkOrderMissionFid}
        pick={() =>
          pickFrom<[mission?: ListedTask]>('vio/stock-taking/missions', { branchNum: user.branchNum, value: mission })
        }
        onChange={takeMission}
      />
      <SelectStorehouses
        title={$t({ defaultMessage: '盘点仓库' })}
        data={storehouseOptions(storehouses, header)}
        value={header.storehouseNum}
        readAgain={storehouses.length ? undefined : readAgain}
        onChange={(storehouseNum, { label }) => change({ storehouseNum, storehouseName: label })}
      />
      <PickerItem
        title={$t({ defaultMessage: '盘点单位' })}
        data={named(UNITS, checkOrderUnit)}
        value={checkOrderUnit}
        onChange={(unit) => change({ checkOrderUnit: unit })}
      />
      <PickerItem
        title={$t({ defaultMessage: '盘点类型' })}
        data={named(scopes, checkOrderScope)}
        value={checkOrderScope}
        onChange={(scope) => change({ checkOrderScope: scope })}
      />
      {checkOrderScope === '类别盘点' && (
        <PickItem
          required
          title={$t({ defaultMessage: '商品类别' })}
          extra={words(category.map(({ categoryName }) => categoryName))}
          pick={() => pickCategories({ value: category.map(({ categoryCode }) => categoryCode) })}
          onChange={(chosen) =>
            change({ category: chosen.map(({ categoryCode, categoryName }) => ({ categoryCode, categoryName })) })
          }
        />
      )}
      {checkOrderScope === '部门盘点' && (
        <PickItem
          required
          title={$t({ defaultMessage: '盘点部门' })}
          extra={words(departments)}
          pick={() => pickDepartments({ value: departments.map((name) => ({ value: name, label: name })) })}
          onChange={(chosen) => change({ departments: chosen.map(({ label }) => label) })}
        />
      )}
      <LeftOutItem value={filtersOf(header)} onChange={(chosen) => change({ filters: chosen })} />
      <SwitchItem
        title={$t({ defaultMessage: '库存快照' })}
        value={checkOrderSnapshot}
        onValueChange={(isOn) => void switchSnapshot(isOn)}
      />
    </HeaderForm>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/stock-taking/preselect',
  component: Preselect,
  options: { title: $t({ defaultMessage: '新增盘点' }) },
});
