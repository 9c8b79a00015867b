import type { BranchRegion } from '#/services/branch/branches';

interface RegionNode {
  key: number;
  label: string;
  /** Absent at the top. */
  parent?: number;
  children: RegionNode[];
}

/** Returns the regions that hold one of the branches, and the regions above them. */
export function regionTree(
  regions: readonly BranchRegion[],
  branches: readonly { branchRegionNum?: number }[],
): RegionNode[] {
  const records = new Map(regions.map((region) => [region.branchRegionNum, region]));
  const nodes = new Map<number, RegionNode>();

  for (const { branchRegionNum } of branches) {
    let below: RegionNode | undefined;
    let region = records.get(branchRegionNum ?? 0);
    while (region) {
      const known = nodes.get(region.branchRegionNum);
      if (known) {
        if (below) known.children.push(below);
        break;
      }
      const { branchRegionNum: key, branchRegionName: label, parentRegionNum: parent } = region;
      below = { key, label, parent, children: below ? [below] : [] };
      nodes.set(key, below);
      region = parent ? records.get(parent) : undefined;
    }
  }
  return [...nodes.values()].filter(({ parent }) => !parent);
}
