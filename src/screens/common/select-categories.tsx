import { useState } from 'react';
import { SubmitFooter } from '#/components/button/SubmitFooter';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useLoad } from '#/components/hooks/useLoad';
import { CheckAll } from '#/components/input/CheckAll';
import { SearchBar } from '#/components/list/SearchBar';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { ChoiceTree, type TreeNode } from '#/components/picker/ChoiceTree';
import { ChosenCount } from '#/components/text/ChosenCount';
import { type CategoryRecord, type CategoryTreeNode, categoryTree } from '#/services/goods/categoryTree';
import { getCategoryRecords } from '#/services/goods/goodsService';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { mentions } from '#/services/text/mentions';

export interface Params {
  /** Codes of categories. */
  value?: string[];
  onChange?: (categories: CategoryRecord[]) => void;
}

const nameOf = ({ categoryCode, categoryName }: CategoryRecord) => joined('|', categoryCode, categoryName);

const withCodes = ({ key, label, children }: CategoryTreeNode): TreeNode<string> => ({
  key,
  label: joined('|', key, label),
  children: children.map(withCodes),
});

/** Returns the tree, or the categories that match the search without a tree. */
const nodesOf = (categories: CategoryRecord[], text: string): TreeNode<string>[] =>
  text
    ? categories
        .filter(({ categoryName }) => mentions(text, categoryName))
        .map((category) => ({ key: category.categoryCode, label: nameOf(category), children: [] }))
    : categoryTree(categories).map(withCodes);

function SelectCategories(props: ScreenProps<Params>) {
  const found = useLoad(() => getCategoryRecords(), [], { memory: 'all categories' });
  return <Loaded from={found}>{(categories) => <CategoryPicker {...props} categories={categories} />}</Loaded>;
}

interface PickerProps extends ScreenProps<Params> {
  categories: CategoryRecord[];
}

function CategoryPicker({ navigation, route, categories }: PickerProps) {
  const { value = [], onChange } = route.params ?? {};
  const [text, setText] = useState('');
  const [chosen, setChosen] = useState<ReadonlySet<string>>(() => new Set(value));
  const search = useDebounce(setText, 100);

  const all = categories.map(({ categoryCode }) => categoryCode);
  const hasAll = all.length > 0 && all.every((code) => chosen.has(code));

  const confirm = () => {
    onChange?.(categories.filter(({ categoryCode }) => chosen.has(categoryCode)));
    closeScreen(navigation, route);
  };

  return (
    <Page>
      <SearchBar placeholder={$t({ defaultMessage: '输入类别名称查询' })} onChange={search} />
      <ChoiceTree nodes={nodesOf(categories, text)} chosen={chosen} onChange={setChosen} />
      <SubmitFooter
        left={<CheckAll checked={hasAll} onPress={() => setChosen(new Set(hasAll ? [] : all))} />}
        center={<ChosenCount count={chosen.size} />}
        right={$t({ defaultMessage: '确定' })}
        onSubmit={confirm}
      />
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'common/select-categories',
  component: SelectCategories,
  options: { title: $t({ defaultMessage: '选择分类' }) },
});
