import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Check } from '#/components/input/Check';
import { ListItem } from '#/components/list/ListItem';
import { type SwipeAction, SwipeRow } from '#/components/list/SwipeRow';
import { VirtualList } from '#/components/list/VirtualList';
import { NoData } from '#/components/page/NoData';
import { TreeTitle } from '#/components/page/TreeCollapseItem';
import { UNFOLDING, Unfold } from '#/components/page/Unfold';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import { type CategoryNode, productCategoryTree } from '#/trade/goods/company/categories';
import type { ProductCategory } from '#/trade/goods/company/companyGoods';

interface Row extends CategoryNode {
  depth: number;
  isOpen: boolean;
  /** The row belongs to a category that was just opened, and slides in. */
  isNew: boolean;
}

/** Returns the visible categories. `unfolding` is the category that was just opened. */
function rowsOf(
  nodes: readonly CategoryNode[],
  isOpen: (id: number) => boolean,
  unfolding?: number,
  { depth, isNew } = { depth: 0, isNew: false },
): Row[] {
  return nodes.flatMap((node) => {
    const { id } = node.category;
    const row = { ...node, depth, isNew, isOpen: isOpen(id) };
    const below = { depth: depth + 1, isNew: isNew || id === unfolding };
    return row.isOpen ? [row, ...rowsOf(node.children, isOpen, unfolding, below)] : [row];
  });
}

interface Props {
  categories: readonly ProductCategory[];
  /** Shows subcategories at first. */
  startsOpen?: boolean;
  /** The id of the current category. */
  chosen?: number;
  onPress?: (category: ProductCategory) => void;
  actionsOf?: (category: ProductCategory) => SwipeAction[];
}

/** The tree of the company's categories. A press on the name of one with subcategories shows or hides them. */
export function CategoryTree({ categories, startsOpen = false, chosen, onPress, actionsOf }: Props) {
  const [toggled, setToggled] = useState<readonly number[]>([]);
  const [unfolding, setUnfolding] = useState<number>();
  const toggle = (id: number) => {
    setToggled((held) => (held.includes(id) ? held.filter((other) => other !== id) : [...held, id]));
    setUnfolding(id);
  };
  // Ends the animation, so that rows that scroll into view later don't slide in.
  useEffect(() => {
    const timer = setTimeout(() => setUnfolding(undefined), UNFOLDING);
    return () => clearTimeout(timer);
  }, [unfolding]);
  const rows = rowsOf(productCategoryTree(categories), (id) => toggled.includes(id) !== startsOpen, unfolding);

  const draw = ({ category, children, depth, isOpen, isNew }: Row) => {
    const { id, category_code, category_name } = category;
    const name = [category_code, category_name].join('|');
    return (
      <Unfold isNew={isNew}>
        <SwipeRow actions={actionsOf?.(category) ?? []}>
          <ListItem
            role="treeitem"
            aria-expanded={children.length ? isOpen : undefined}
            styles={{ container: { paddingLeft: whitespace_lg + depth * scaleSize(20) }, title: styles.title }}
            onPress={onPress && (() => onPress(category))}
            extra={id === chosen ? <Check checked /> : undefined}
            title={
              <TreeTitle isOpen={isOpen} onPress={children.length ? () => toggle(id) : undefined}>
                {name}
              </TreeTitle>
            }
          />
        </SwipeRow>
      </Unfold>
    );
  };

  return (
    <VirtualList
      data={rows}
      extraData={chosen}
      keyExtractor={({ category }) => String(category.id)}
      ListEmptyComponent={<NoData text={$t({ defaultMessage: '暂无数据~' })} />}
      renderItem={({ item }) => draw(item)}
    />
  );
}

const styles = StyleSheet.create({
  title: { flexShrink: 1, paddingVertical: 0 },
});
