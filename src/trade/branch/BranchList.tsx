import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow, type StateTag } from '#/documents/DocumentRow';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { listUserCenterBranchService, type UserCenterBranch } from '#/services/user/userCenterService';

interface Props {
  navigation: ScreenNavigation;
  onOpen: (branch: UserCenterBranch) => void;
}

/** Returns the names of the kinds of business that a branch can take part in. */
const sceneNames = (): Record<string, string> => ({
  OFFLINE: $t({ defaultMessage: '线下业务' }),
  ONLINE: $t({ defaultMessage: '线上业务' }),
  CATERING: $t({ defaultMessage: '餐饮业务' }),
  SETTLEMENT: $t({ defaultMessage: '资金业务' }),
});

/** Returns no tag if the user centre doesn't have the state. */
const stateOf = ({ enable }: UserCenterBranch): StateTag | undefined => {
  if (enable) return { type: 'process', text: $t({ defaultMessage: '启用', description: 'state' }) };
  return enable === false ? { type: 'warning', text: $t({ defaultMessage: '未启用' }) } : undefined;
};

/** The company's branches from the user centre. */
export function BranchList({ navigation, onOpen }: Props) {
  const names = sceneNames();
  return (
    <DocumentList<UserCenterBranch>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入门店名称' }) }}
      fetch={async ({ keywords: name, page, limit: size }) =>
        (await listUserCenterBranchService({ name, page, size }))?.content ?? []
      }
      keyExtractor={({ id }) => String(id)}
      renderItem={(branch) => (
        <DocumentRow
          number={branch.name}
          state={stateOf(branch)}
          facts={[[$t({ defaultMessage: '门店代码：' }), branch.code]]}
          memo={['', (branch.scenes ?? []).map((scene) => names[scene] ?? '').join('|')]}
          onPress={() => onOpen(branch)}
        />
      )}
    />
  );
}
