/** Returns the id and the parent of a record, and makes its node. */
interface TreeShape<Item, Node> {
  id: (item: Item) => string | number;
  /** Absent or empty for a record at the top. */
  parent: (item: Item) => string | number | undefined | null;
  node: (item: Item, children: Node[]) => Node;
}

/** Turns flat records into a tree, in the order of the list. A record whose parent isn't in the list is left out. */
export function buildTree<Item, Node>(items: Item[], { id, parent, node }: TreeShape<Item, Node>): Node[] {
  const below = new Map<string, Item[]>();
  const top: Item[] = [];
  for (const item of items) {
    const above = parent(item);
    if (above === undefined || above === null || above === '') {
      top.push(item);
      continue;
    }
    const siblings = below.get(String(above));
    if (siblings) siblings.push(item);
    else below.set(String(above), [item]);
  }
  const grow = (item: Item): Node => {
    const key = String(id(item));
    const children = below.get(key) ?? [];
    below.delete(key); // A record that is its own ancestor would cause an endless loop.
    return node(item, children.map(grow));
  };
  return top.map(grow);
}
