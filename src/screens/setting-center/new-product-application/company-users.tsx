import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type CompanyUserRow, getCompanyUsers } from '#/services/user/userCenterService';
import { RecordPicker } from '#/trade/goods/company/RecordPicker';

export interface Params {
  value?: Pick<CompanyUserRow, 'id'>;
  onChange?: (user: CompanyUserRow) => void;
}

const CompanyUsers = (screen: ScreenProps<Params>) => {
  const { value, onChange } = screen.route.params ?? {};
  return (
    <RecordPicker
      {...screen}
      placeholder={$t({ defaultMessage: '输入用户名、手机号搜索' })}
      limit={20}
      delay={300}
      fetch={async ({ page, limit, keywords }) =>
        (await getCompanyUsers({ page, size: limit, keywords }))?.content ?? []
      }
      keyOf={({ id }) => id}
      titleOf={({ name }) => name}
      noteOf={({ phone }) => $t({ defaultMessage: '手机号：{phone}' }, { phone })}
      isChosen={({ id }) => id === value?.id}
      onPick={onChange}
    />
  );
};

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-product-application/company-users',
  component: CompanyUsers,
  options: { title: $t({ defaultMessage: '选择申请人' }) },
});
