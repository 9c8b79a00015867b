import { backOffice } from '#/services/http/calls';
import { APP_TYPE_REPORT } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';

const report = backOffice('/vireon-report/cloud/v2/report', 'content');

/** One business figure that the report service computes on demand. */
export interface DataBlockRow {
  dataBlockKey: number;
  dataBlockName: string;
  dataBlockGroup?: string;
  /** Absent for a top-level block. */
  dataBlockParentKey?: number;
  /** The block can be narrowed to one product or category. */
  supportItems?: boolean | number;
  /** The report right that grants it. Nobody sees a block without one. */
  privilegeResourceName?: string;
}

export interface DataBlockInfo {
  id: number;
  name: string;
  chart: 'line';
  supportItems: boolean;
  /** Blocks of one group can be asked for together. */
  group?: string;
  parent?: DataBlockInfo;
  children?: DataBlockInfo[];
}

export const getDataBlocks = report.getList<DataBlockRow>('/findAllDataBlocksV2');

/** All blocks that the signed-in user may see. */
export const dataBlockMap = new Map<number, DataBlockInfo>();
/** The top blocks that stand for themselves, as far as the user may see them. */
export const dataBlocks: DataBlockInfo[] = [];
/** The top blocks that can be narrowed to goods, as far as the user may see them. */
export const itemDataBlocks: DataBlockInfo[] = [];

/** The lists are refilled in place, because other modules hold them. */
export function initDataBlocks(rows: DataBlockRow[]): void {
  dataBlockMap.clear();
  dataBlocks.length = 0;
  itemDataBlocks.length = 0;

  const granted = rows.filter(({ privilegeResourceName }) =>
    may({ module: APP_TYPE_REPORT, authorities: privilegeResourceName ?? [] }),
  );
  for (const { dataBlockKey, dataBlockName, dataBlockGroup, supportItems } of granted) {
    dataBlockMap.set(dataBlockKey, {
      id: dataBlockKey,
      name: dataBlockName,
      chart: 'line',
      supportItems: Boolean(supportItems),
      group: dataBlockGroup,
    });
  }
  for (const { dataBlockKey, dataBlockParentKey } of granted) {
    const block = dataBlockMap.get(dataBlockKey)!;
    if (!dataBlockParentKey) {
      (block.supportItems ? itemDataBlocks : dataBlocks).push(block);
      continue;
    }
    const parent = dataBlockMap.get(dataBlockParentKey);
    if (!parent) continue;
    block.parent = parent;
    parent.children = [...(parent.children ?? []), block];
  }
}
