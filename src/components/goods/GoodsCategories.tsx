import { useState } from 'react';
import { Image, Pressable, ScrollView, StyleSheet, type TextStyle, View } from 'react-native';
import { endTyping } from '#/components/button/endTyping';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { error_color, primary_color, whitespace_lg } from '#/components/theme/themeTokens';
import { lineCounter, pathTo } from '#/services/goods/categoryMenu';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import activeCategory from '#assets/img/active-category.png';
import caretDown from '#assets/img/caret-down.png';
import caretUp from '#assets/img/caret-up.png';

/** The category of a document's line. */
export interface CountEntry {
  code?: string;
}

interface Props {
  data: CategoryTreeNode[];
  activeKey: string;
  onClick?: (key: string, node: CategoryTreeNode) => void;
  /** Gives the categories a badge with the number of their lines. */
  goods?: readonly CountEntry[];
}

/** The side menu of a product list, two levels deep. */
export function GoodsCategories({ data, activeKey, onClick, goods = [] }: Props) {
  const [top, child] = pathTo(data, activeKey);
  const countOf = lineCounter(goods);
  const choose = (node: CategoryTreeNode) => {
    if (node.key !== activeKey) onClick?.(node.key, node);
  };
  return (
    <View style={styles.menu}>
      <ScrollView keyboardShouldPersistTaps="handled" style={styles.entries} contentContainerStyle={styles.content}>
        {data.map((node) => (
          <MenuItem
            key={node.key}
            node={node}
            isActive={node === top}
            selected={child}
            onChoose={choose}
            countOf={countOf}
          />
        ))}
      </ScrollView>
    </View>
  );
}

interface ItemProps {
  node: CategoryTreeNode;
  isActive: boolean;
  /** The child that is chosen or contains the chosen category. */
  selected?: CategoryTreeNode;
  onChoose: (node: CategoryTreeNode) => void;
  countOf: (node: CategoryTreeNode) => number;
}

function MenuItem({ node, isActive, selected, onChoose, countOf }: ItemProps) {
  const [collapsed, setCollapsed] = useState(!isActive);
  const [wasActive, setWasActive] = useState(isActive);
  if (isActive !== wasActive) {
    setWasActive(isActive);
    if (isActive) setCollapsed(false);
  }
  const hasChildren = node.children.length > 0;
  const isExpanded = isActive && !collapsed;

  return (
    <>
      <Pressable
        role="button"
        aria-current={isActive}
        aria-expanded={hasChildren ? isExpanded : undefined}
        onPressIn={endTyping}
        onPress={() => {
          setCollapsed(!collapsed);
          onChoose(node);
        }}
        style={styles.entry}
      >
        {isActive && <Image source={activeCategory} style={styles.active} />}
        <Text size="normal" color={isActive ? '#fff' : 'dark'} numberOfLines={2} style={styles.label}>
          {node.label}
        </Text>
        {isActive && hasChildren && <Image source={isExpanded ? caretUp : caretDown} style={styles.caret} />}
        <CountBadge count={countOf(node)} />
      </Pressable>
      {isExpanded &&
        node.children.map((child) => (
          <Pressable
            key={child.key}
            role="button"
            aria-current={child === selected}
            onPressIn={endTyping}
            onPress={() => onChoose(child)}
            style={[styles.entry, styles.child, child === selected && styles.selected]}
          >
            {child === selected && <View style={styles.bar} />}
            <Text size="md" color={child === selected ? 'primary' : 'dark'} numberOfLines={2} style={styles.label}>
              {child.label}
            </Text>
            <CountBadge count={countOf(child)} />
          </Pressable>
        ))}
    </>
  );
}

const CountBadge = ({ count }: { count: number }) =>
  count > 0 && (
    <View style={styles.badge}>
      <Text size="sm" color="#fff">
        {count}
      </Text>
    </View>
  );

const WIDTH = scaleSize(180);
/** The picture behind the active category is larger than its entry: it extends above it and to its right. */
const ABOVE = scaleSize(7);
const MARKED = scaleSize(190);
/** Browsers break a long label into two lines of similar length. */
const label = { flexShrink: 1, textAlign: 'center', textWrap: 'balance' } as TextStyle;

const styles = StyleSheet.create({
  menu: { width: WIDTH, flexShrink: 0, zIndex: 1, backgroundColor: '#F5F6F6' },
  entries: { width: MARKED },
  content: { width: WIDTH, paddingTop: ABOVE, paddingBottom: scaleSize(88) },
  entry: {
    width: WIDTH,
    height: scaleSize(90),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: whitespace_lg,
  },
  active: { position: 'absolute', top: -ABOVE, left: 0, width: MARKED, height: scaleSize(111) },
  label,
  caret: { width: scaleSize(16), height: scaleSize(10), marginLeft: scaleSize(9) },
  child: { backgroundColor: '#C9DFD5' },
  selected: { backgroundColor: '#fff' },
  bar: {
    position: 'absolute',
    top: scaleSize(25),
    left: 0,
    width: scaleSize(8),
    height: scaleSize(40),
    borderRadius: scaleSize(4),
    backgroundColor: primary_color,
  },
  badge: {
    position: 'absolute',
    top: scaleSize(2),
    right: scaleSize(8),
    minWidth: scaleSize(30),
    alignItems: 'center',
    paddingHorizontal: scaleSize(7),
    borderRadius: scaleSize(15),
    backgroundColor: error_color,
  },
});
