import { useState } from 'react';
import { useAsyncEffect } from '#/components/hooks/useAsyncEffect';
import { at, choice, SettingsPage, within } from '#/components/page/SettingsPage';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import type { Option } from '#/components/wheel/wheelSet';
import { getStorehouses } from '#/services/commonService/branches';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** The storehouse that new documents of each kind start with. */
function Storehouse() {
  const user = useSession((state) => state.user);
  const [options, setOptions] = useState<Option<number>[]>([]);
  useAsyncEffect(
    async (token) => {
      const storehouses = await getStorehouses(user.branchNum).catch(console.warn);
      if (!storehouses || token.cancelled) return;
      setOptions(
        storehouses.map(({ storehouseName, storehouseNum }) => ({ label: storehouseName, value: storehouseNum })),
      );
    },
    [user],
  );

  const kinds = [
    { title: $t({ defaultMessage: '采购收货' }), kind: 'purchaseRecieve' },
    { title: $t({ defaultMessage: '采购退货' }), kind: 'purchaseBack' },
    { title: $t({ defaultMessage: '调拨入库' }), kind: 'transferIn' },
    { title: $t({ defaultMessage: '调拨出库' }), kind: 'transferOut' },
    { title: $t({ defaultMessage: '批发订单' }), kind: 'wholesale' },
  ] as const;
  const rows = kinds.map(({ title, kind }) =>
    choice({ title, at: within(at('storehouse'), kind), options, picker: SelectStorehouses }),
  );
  return <SettingsPage groups={[{ rows }]} />;
}

export const StackScreen = defineScreen({
  name: 'homepage/storehouse',
  component: Storehouse,
  options: { title: $t({ defaultMessage: '默认仓库设定' }) },
});
