import { type DataBlockInfo, dataBlockMap, dataBlocks, itemDataBlocks } from '#/trade/report/dashboard/grantedBlocks';

/** Returns related figures: the parent with its other children, and the figure's own children or all of its kind. */
export function relatedBlocks(id: number): number[] {
  const block = dataBlockMap.get(id);
  if (!block) return [];
  const { parent, children, supportItems } = block;
  const family: DataBlockInfo[] = [
    ...(parent ? [parent, ...(parent.children ?? [])] : []),
    ...(children?.length ? children : supportItems ? itemDataBlocks : dataBlocks),
  ];
  return [...new Set(family.map((each) => each.id))].filter((each) => each !== id);
}
