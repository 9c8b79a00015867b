import { useState } from 'react';
import { ScrollView } from 'react-native';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { Check } from '#/components/input/Check';
import { SearchBar } from '#/components/list/SearchBar';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { TreeCollapseItem } from '#/components/page/TreeCollapseItem';
import { pathTo } from '#/services/goods/categoryMenu';
import { type CategoryRecord, type CategoryTreeNode, categoryTree } from '#/services/goods/categoryTree';
import { getCategoryRecords } from '#/services/goods/goodsService';
import { closeScreen } from '#/services/navigation/closeScreen';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { mentions } from '#/services/text/mentions';

export interface CategoryParams {
  /** The code of the current category. */
  value?: string;
  onChange?: (code: string, name: string) => void;
}

/** Returns the tree, or the categories that match the search without a tree. */
const nodesOf = (categories: CategoryRecord[], text: string): CategoryTreeNode[] =>
  text
    ? categories
        .filter(({ categoryName }) => mentions(text, categoryName))
        .map(({ categoryCode, categoryName }) => ({ key: categoryCode, label: categoryName, children: [] }))
    : categoryTree(categories);

interface RowProps {
  node: CategoryTreeNode;
  value?: string;
  /** The codes from the top to the current category, which are open at first. */
  open: readonly string[];
  onPress: (node: CategoryTreeNode) => void;
}

function CategoryRow({ node, value, open, onPress }: RowProps) {
  const row = {
    title: joined('|', node.key, node.label),
    extra: node.key === value ? <Check checked /> : undefined,
    onPress: () => onPress(node),
  };
  return (
    <TreeCollapseItem {...row} defaultActive={open.includes(node.key)}>
      {node.children.map((child) => (
        <CategoryRow key={child.key} node={child} value={value} open={open} onPress={onPress} />
      ))}
    </TreeCollapseItem>
  );
}

/** Chooses one category of any level from the tree. */
export function CategoryPicker({ navigation, route }: ScreenProps<CategoryParams>) {
  const { value, onChange } = route.params ?? {};
  const [text, setText] = useState('');
  const search = useDebounce(setText, 100);
  const categories = useLoad(() => getCategoryRecords());
  useReturn(navigation, () => void categories.reload());

  const choose = ({ key, label }: CategoryTreeNode) => {
    if (key === value) return;
    onChange?.(key, label);
    closeScreen(navigation, route);
  };

  return (
    <Page>
      <SearchBar placeholder={$t({ defaultMessage: '输入类别名称查询' })} onChange={search} />
      <Loaded from={categories}>
        {(records) => {
          const nodes = nodesOf(records, text);
          const open = pathTo(nodes, value ?? '').map(({ key }) => key);
          return (
            <ScrollView keyboardShouldPersistTaps="handled">
              {nodes.map((node) => (
                <CategoryRow key={node.key} node={node} value={value} open={open} onPress={choose} />
              ))}
              {!nodes.length && <NoData />}
            </ScrollView>
          );
        }}
      </Loaded>
    </Page>
  );
}
