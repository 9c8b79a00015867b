import { backOffice } from '#/services/http/calls';
import { START_PATIENCE } from '#/services/http/timeLimit';
import { APP_TYPE_REPORT } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';

const report = backOffice('/vireon-report/cloud/v2/report', 'content');

/** A business figure of the report service. */
export interface DataBlockRow {
  dataBlockKey: number;
  dataBlockName: string;
  dataBlockGroup?: string;
  /** Absent for a top-level block. */
  dataBlockParentKey?: number;
  /** Whether the block can be limited to a product or category. */
  supportItems?: boolean | number;
  /** The report right for the block. Blocks without one are never shown. */
  privilegeResourceName?: string;
}

export interface DataBlockInfo {
  id: number;
  name: string;
  chart: 'line';
  supportItems: boolean;
  /** Blocks of the same group can share a request. */
  group?: string;
  parent?: DataBlockInfo;
  children?: DataBlockInfo[];
}

export const getDataBlocks = report.getList<DataBlockRow>('/findAllDataBlocksV2', { timeout: START_PATIENCE });

/** All blocks that the signed-in user may see. */
export const dataBlockMap = new Map<number, DataBlockInfo>();
/** The top-level blocks that can't be limited to goods, as far as the user may see them. */
export const dataBlocks: DataBlockInfo[] = [];
/** The top-level blocks that can be limited to a product or category, as far as the user may see them. */
export const itemDataBlocks: DataBlockInfo[] = [];

/** Refills the lists in place, as other modules hold references to them. */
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
