import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { listUserCenterBranchService, type UserCenterBranch } from '#/services/user/userCenterService';
import type { WarehouseLocation } from '#/trade/goods/company/newGoodsInfoService';
import { RecordPicker, WHOLE } from '#/trade/goods/company/RecordPicker';

export interface Params {
  value?: WarehouseLocation['branch_dto'];
  onChange?: (branch: UserCenterBranch) => void;
}

/** Chooses the branch of a storage location. */
function Branches(screen: ScreenProps<Params>) {
  const { value, onChange } = screen.route.params ?? {};
  return (
    <RecordPicker<UserCenterBranch>
      {...screen}
      placeholder={$t({ defaultMessage: '输入门店名称查询' })}
      delay={100}
      limit={WHOLE}
      fetch={async ({ keywords: name }) =>
        (await listUserCenterBranchService({ page: 1, size: 100_000, scene: 'OFFLINE', name }))?.content ?? []
      }
      keyOf={({ id }) => id}
      titleOf={({ name }) => name}
      isChosen={({ id }) => id === value?.id}
      onPick={onChange}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/warehouse-location-info/select-branch',
  component: Branches,
  options: { title: $t({ defaultMessage: '门店' }) },
});
