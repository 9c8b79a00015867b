import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useLoad } from '#/components/hooks/useLoad';
import { Check } from '#/components/input/Check';
import { ListItem } from '#/components/list/ListItem';
import { SearchBar } from '#/components/list/SearchBar';
import { VirtualList } from '#/components/list/VirtualList';
import { CollapseItem } from '#/components/page/CollapseItem';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { type GroupNode, openGroups, searchGroups, toggleGroup } from '#/trade/mall/goods/groupChoice';
import { type GroupOption, getGroupsValue } from '#/trade/mall/goods/zorvaneProductService';

export interface Params {
  /** The ids of the chosen groups. */
  value: number[];
  onChange: (chosen: GroupOption[]) => void;
}

interface RowProps {
  group: GroupNode;
  chosen: readonly number[];
  isOpen: (id: number) => boolean;
  press: (id: number) => void;
}

function GroupRow({ group, ...rest }: RowProps) {
  const { value, label, children } = group;
  const isChosen = rest.chosen.includes(value);
  const row = {
    title: joined('|', value, label),
    extra: <Check checked={isChosen} />,
    onPress: () => rest.press(value),
    role: 'checkbox',
    'aria-checked': isChosen,
  } as const;
  if (!children.length) return <ListItem {...row} />;
  return (
    <CollapseItem {...row} defaultActive={rest.isOpen(value)}>
      {children.map((child) => (
        <GroupRow key={child.value} group={child} {...rest} />
      ))}
    </CollapseItem>
  );
}

/** Chooses the groups that show the goods. */
function Groups({ navigation, route }: ScreenProps<Params>) {
  const { value, onChange } = route.params;
  const found = useLoad(getGroupsValue);
  const [chosen, setChosen] = useState<readonly number[]>(value);
  const [text, setText] = useState('');
  const search = useDebounce(setText, 300);
  const confirm = () => {
    closeScreen(navigation, route);
    onChange((found.data ?? []).filter((each) => chosen.includes(each.value)));
  };

  return (
    <Page>
      <SearchBar placeholder={$t({ defaultMessage: '输入分组名称查询' })} onChange={search} />
      <Loaded from={found}>
        {(options) => {
          const open = openGroups(options, value);
          return (
            <VirtualList
              data={searchGroups(options, text)}
              extraData={chosen}
              // Each search has its own rows, which are open, so that all results are visible.
              keyExtractor={(group) => `${text} ${group.value}`}
              ListEmptyComponent={<NoData />}
              renderItem={({ item }) => (
                <GroupRow
                  group={item}
                  chosen={chosen}
                  isOpen={(id) => !!text || open.has(id)}
                  press={(id) => setChosen((held) => toggleGroup(options, held, id))}
                />
              )}
            />
          );
        }}
      </Loaded>
      {/* Before the groups have loaded, the screen would return an empty choice. */}
      <ConfirmFooter disabled={!found.data} onPress={confirm} />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-goods-manage2/groups',
  component: Groups,
  options: { title: $t({ defaultMessage: '商品分组' }) },
});
