import { Check } from '#/components/input/Check';
import { VirtualList } from '#/components/list/VirtualList';
import { NoData } from '#/components/page/NoData';
import { TreeCollapseItem } from '#/components/page/TreeCollapseItem';

export interface TreeNode<Key extends string | number> {
  key: Key;
  label: string;
  children: readonly TreeNode<Key>[];
}

const subtree = <Key extends string | number>({ key, children }: TreeNode<Key>): Key[] => [
  key,
  ...children.flatMap(subtree),
];

/** A press selects or deselects the node and everything below it. Nodes above it are not changed. */
function toggleNode<Key extends string | number>(chosen: ReadonlySet<Key>, node: TreeNode<Key>): Set<Key> {
  const keys = subtree(node);
  if (!chosen.has(node.key)) return new Set([...chosen, ...keys]);
  const next = new Set(chosen);
  for (const key of keys) next.delete(key);
  return next;
}

interface NodeProps<Key extends string | number> {
  node: TreeNode<Key>;
  chosen: ReadonlySet<Key>;
  onPress: (node: TreeNode<Key>) => void;
}

function NodeRow<Key extends string | number>({ node, chosen, onPress }: NodeProps<Key>) {
  const isChosen = chosen.has(node.key);
  const row = {
    role: 'checkbox',
    'aria-checked': isChosen,
    'aria-label': node.label,
    title: node.label,
    extra: <Check checked={isChosen} />,
    onPress: () => onPress(node),
  } as const;
  return (
    <TreeCollapseItem {...row}>
      {node.children.map((child) => (
        <NodeRow key={child.key} node={child} chosen={chosen} onPress={onPress} />
      ))}
    </TreeCollapseItem>
  );
}

interface Props<Key extends string | number> {
  /** Absent while they are loading. */
  nodes?: readonly TreeNode<Key>[];
  chosen: ReadonlySet<Key>;
  onChange: (chosen: Set<Key>) => void;
}

/** A tree whose nodes are ticked. */
export const ChoiceTree = <Key extends string | number>({ nodes, chosen, onChange }: Props<Key>) => (
  <VirtualList
    data={nodes}
    extraData={chosen}
    keyExtractor={({ key }) => String(key)}
    ListEmptyComponent={nodes && <NoData />}
    renderItem={({ item }) => (
      <NodeRow node={item} chosen={chosen} onPress={(node) => onChange(toggleNode(chosen, node))} />
    )}
  />
);
