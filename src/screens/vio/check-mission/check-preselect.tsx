import { useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { PickerItem } from '#/components/picker/PickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { pickCategories, pickDepartments, pickSupplier } from '#/components/picker/pickers';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { createRecord } from '#/documents/documentStore';
import { HeaderForm } from '#/documents/HeaderForm';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useStorehouses } from '#/documents/useStorehouses';
import type { CategoryRecord } from '#/services/goods/categoryTree';
import { isTimedOut } from '#/services/http/isTimedOut';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import type { Supplier } from '#/services/partners/partners';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { wordOptions } from '#/services/text/storedWords';
import { readCheckOrderItemConfig, saveCheckOrderItemConfig } from '#/trade/stock/carry/stockCarryService';
import { countingTaskKind, type EditedTask } from '#/trade/stock/count/countingTaskKind';
import { LeftOutItem } from '#/trade/stock/count/LeftOutItem';
import {
  chosenFilters,
  configOf,
  filterFlags,
  type LeftOut,
  rememberedFilters,
} from '#/trade/stock/count/leftOutGoods';
import type { CheckOrderScope, CheckOrderUnit } from '#/trade/stock/count/stockTaking';

const UNITS: CheckOrderUnit[] = ['辅助单位', '基本单位', '库存单位', '配送单位', '采购单位'];
const SCOPES: CheckOrderScope[] = ['类别盘点', '部门盘点', '供应商盘点'];

interface Range {
  categories: CategoryRecord[];
  departments: Option[];
  supplier?: Supplier;
}
const noRange: Range = { categories: [], departments: [] };

/** Returns the goods of a task. Only the list that matches its scope is filled. */
const rangeOf = (scope: CheckOrderScope, { categories, departments, supplier }: Range) => ({
  itemCategorys: scope === '类别盘点' ? categories.map(({ categoryCode }) => categoryCode) : [],
  itemDepartments: scope === '部门盘点' ? departments.map(({ label }) => label) : [],
  supplierNums: scope === '供应商盘点' && supplier ? [supplier.supplierNum] : [],
});

/** Begins the count of a storehouse. */
function NewMission() {
  const user = useSession((state) => state.user);
  const preferred = useSession(({ preferences }) => preferences.storehouse.wholesale);
  const storehouses = useStorehouses(user.branchNum, preferred);
  const [scope, setScope] = useState<CheckOrderScope>('');
  const [unit, setUnit] = useState<CheckOrderUnit>(user.branchRdc ? '辅助单位' : '');
  const [range, setRange] = useState(noRange);
  const [chosen, setChosen] = useState<Option<LeftOut>[]>();
  const { data: config } = useLoad(async () => (await readCheckOrderItemConfig()) ?? {}, [], {
    onError: tellFailure,
  });
  const usualFilters = chosenFilters({ filterSleep: true, filterEliminative: true });
  const filters = chosen ?? rememberedFilters(config) ?? usualFilters;
  const storehouse = storehouses.chosen;
  const words = (names: readonly string[]) => names.join(',');

  const [edited] = useState(() => createRecord({} as EditedTask));
  const create = useDocumentSubmit(
    {
      ...countingTaskKind,
      send: (...sent) => {
        // Stores the choice for the next task. After a failure the user chooses again next time, and an unread choice
        // is kept.
        if (chosen || config) void saveCheckOrderItemConfig(configOf(filters)).catch(console.warn);
        return countingTaskKind.send(...sent);
      },
    },
    edited,
    ({ number: message, clear }) => {
      clear();
      navigate('vio/check-mission/result', { type: 'success', title: $t({ defaultMessage: '操作成功' }), message });
    },
    (error) => {
      // After a timeout the back office may still be making the task.
      if (!isTimedOut(error)) return false;
      navigate('vio/check-mission/result', {
        type: 'fail',
        title: $t({ defaultMessage: '请稍等' }),
        message: $t({ defaultMessage: '单据正在处理中' }),
      });
      return true;
    },
  );

  const objection = (): string | undefined => {
    const { itemCategorys, itemDepartments, supplierNums } = rangeOf(scope, range);
    if (!scope) return $t({ defaultMessage: '请选择盘点范围' });
    if (!unit) return $t({ defaultMessage: '请选择盘点单位' });
    if (!storehouse) return $t({ defaultMessage: '请选择盘点仓库' });
    if (scope === '类别盘点' && !itemCategorys.length) return $t({ defaultMessage: '请选择商品类别' });
    if (scope === '部门盘点' && !itemDepartments.length) return $t({ defaultMessage: '请选择商品部门' });
    if (scope === '供应商盘点' && !supplierNums.length) return $t({ defaultMessage: '请选择供应商' });
    return undefined;
  };
  const start = () => {
    const problem = objection();
    if (problem) return Modal.error(problem);
    if (!storehouse) return;
    const task = {
      branchNum: user.branchNum,
      checkOrderCreator: user.userName,
      storehouseNum: storehouse.storehouseNum,
      checkOrderScope: scope,
      checkOrderUnit: unit,
      checkOrderExtendParam: filterFlags(filters),
      ...rangeOf(scope, range),
    };
    edited.set({ ...edited.get(), task });
    void create({ audit: false });
  };

  return (
    <HeaderForm isComplete onStart={start}>
      <PickerItem
        required
        title={$t({ defaultMessage: '盘点范围' })}
        data={wordOptions<CheckOrderScope>(user.appUserDepartment ? SCOPES : ['全场盘点', ...SCOPES])}
        value={scope}
        onChange={(next) => {
          setScope(next);
          setRange(noRange);
        }}
      />
      {scope === '部门盘点' && (
        <PickItem
          required
          title={$t({ defaultMessage: '商品部门' })}
          extra={words(range.departments.map(({ label }) => label))}
          pick={() => pickDepartments({ value: range.departments })}
          onChange={(departments) => setRange({ ...noRange, departments })}
        />
      )}
      {scope === '供应商盘点' && (
        <PickItem
          required
          title={$t({ defaultMessage: '供应商' })}
          extra={range.supplier?.supplierName}
          pick={() => pickSupplier()}
          onChange={(supplier) => setRange({ ...noRange, supplier })}
        />
      )}
      {scope === '类别盘点' && (
        <PickItem
          required
          title={$t({ defaultMessage: '商品类别' })}
          extra={words(range.categories.map(({ categoryName }) => categoryName))}
          pick={() => pickCategories({ value: range.categories.map(({ categoryCode }) => categoryCode) })}
          onChange={(categories) => setRange({ ...noRange, categories })}
        />
      )}
      <SelectStorehouses required title={$t({ defaultMessage: '盘点仓库' })} {...storehouses.picker} />
      <PickerItem
        required
        title={$t({ defaultMessage: '盘点单位' })}
        data={wordOptions(UNITS)}
        value={unit}
        onChange={setUnit}
      />
      <LeftOutItem value={filters} onChange={setChosen} />
    </HeaderForm>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/check-mission/check-preselect',
  component: NewMission,
  options: { title: $t({ defaultMessage: '盘点任务' }) },
});
