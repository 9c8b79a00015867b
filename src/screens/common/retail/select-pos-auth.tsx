import { useState } from 'react';
import { ScrollView } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useLoad } from '#/components/hooks/useLoad';
import { Check } from '#/components/input/Check';
import { CheckAll } from '#/components/input/CheckAll';
import { ListItem } from '#/components/list/ListItem';
import { SearchBar } from '#/components/list/SearchBar';
import { Modal } from '#/components/overlay/Modal';
import { CollapseItem } from '#/components/page/CollapseItem';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { appUserPrivilegeFind } from '#/trade/till/account/authorizeCodeService';
import {
  type Grant,
  grantOf,
  matchingNodes,
  type PrivilegeCategory,
  type PrivilegeNode,
  privilegeTree,
  rightKey,
  rightsOf,
} from '#/trade/till/account/privileges';

export interface Params {
  /** The till account whose rights are offered. */
  appUserNum: number;
  value: Grant;
  onChange: (grant: Grant) => void;
}

const noMatch = () => <NoData text={$t({ defaultMessage: '没有匹配的权限项' })} />;

function Rights({ categories, route, navigation }: ScreenProps<Params> & { categories: PrivilegeCategory[] }) {
  const { value, onChange } = route.params;
  const [ticked, setTicked] = useState<ReadonlySet<string>>(() => new Set(value === 'all' ? [] : value.map(rightKey)));
  const [text, setText] = useState('');
  const offered = categories.flatMap(({ privilege_resources }) => privilege_resources.flatMap(rightsOf));
  const hasAll = offered.length > 0 && offered.every((right) => ticked.has(rightKey(right)));

  const toggle = (key: string) => {
    const changed = new Set(ticked);
    if (!changed.delete(key)) changed.add(key);
    setTicked(changed);
  };
  const confirm = () => {
    const grant = grantOf(offered, ticked);
    // The old choice stays: an empty one would allow everything after the next press.
    if (!grant) return Modal.error($t({ defaultMessage: '之前选择的权限已不可用，请重新选择' }));
    closeScreen(navigation, route);
    onChange(grant);
  };

  const draw = ({ id, title, children, right }: PrivilegeNode) =>
    right ? (
      <ListItem
        key={id}
        role="checkbox"
        aria-checked={ticked.has(id)}
        title={title}
        extra={<Check checked={ticked.has(id)} />}
        onPress={() => toggle(id)}
      />
    ) : (
      // Sections with search results are open.
      <CollapseItem key={`${id} ${!!text}`} title={title} defaultActive={!!text}>
        {children?.map(draw)}
      </CollapseItem>
    );
  const shown = matchingNodes(privilegeTree(categories), text);
  return (
    <Page>
      <SearchBar placeholder={$t({ defaultMessage: '输入权限名称查询' })} onChange={setText} />
      <ScrollView keyboardShouldPersistTaps="handled">{shown.length ? shown.map(draw) : noMatch()}</ScrollView>
      <ActionFooter
        left={
          <>
            <CheckAll checked={hasAll} onPress={() => setTicked(new Set(hasAll ? [] : offered.map(rightKey)))} />
            <Text size="h4" color="grey">
              {$t({ defaultMessage: '已选：{count}个权限' }, { count: ticked.size })}
            </Text>
          </>
        }
        actions={[
          { text: $t({ defaultMessage: '确定' }), type: 'primary', disabled: !offered.length, onPress: confirm },
        ]}
      />
    </Page>
  );
}

/** Chooses the rights of an authorization code. The choice can't be confirmed before the rights have loaded. */
function SelectPrivileges(props: ScreenProps<Params>) {
  const { appUserNum } = props.route.params;
  const found = useLoad(() => appUserPrivilegeFind({ app_user_num: appUserNum }), [appUserNum]);
  return (
    <Loaded from={found} empty={noMatch()}>
      {(categories) => <Rights {...props} categories={categories} />}
    </Loaded>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'common/retail/select-pos-auth',
  component: SelectPrivileges,
  options: { title: $t({ defaultMessage: '选择前台角色权限' }) },
});
