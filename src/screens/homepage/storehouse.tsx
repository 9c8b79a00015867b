import { useLoad } from '#/components/hooks/useLoad';
import { at, choiceRow, SettingsPage, withinRecord } from '#/components/page/SettingsPage';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { readStorehouses } from '#/services/branch/branches';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Chooses the storehouse that new documents of each kind start with. */
function Storehouse() {
  const branchNum = useSession(({ user }) => user.branchNum);
  const { data: storehouses = [] } = useLoad(() => readStorehouses(branchNum), [branchNum], { memory: 'storehouses' });
  const options = storehouses.map(({ storehouseName, storehouseNum }) => ({
    label: storehouseName,
    value: storehouseNum,
  }));

  const kinds = [
    { title: $t({ defaultMessage: '采购收货' }), kind: 'purchaseRecieve' },
    { title: $t({ defaultMessage: '采购退货' }), kind: 'purchaseBack' },
    { title: $t({ defaultMessage: '调拨入库' }), kind: 'transferIn' },
    { title: $t({ defaultMessage: '调拨出库' }), kind: 'transferOut' },
    { title: $t({ defaultMessage: '批发订单' }), kind: 'wholesale' },
  ] as const;
  const rows = kinds.map(({ title, kind }) =>
    choiceRow({ title, at: withinRecord(at('storehouse'), kind), options, picker: SelectStorehouses }),
  );
  return <SettingsPage groups={[{ rows }]} />;
}

export const StackScreen = defineScreen({
  name: 'homepage/storehouse',
  component: Storehouse,
  options: { title: $t({ defaultMessage: '默认仓库设定' }) },
});
