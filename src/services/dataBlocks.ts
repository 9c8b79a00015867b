import { backOffice } from '#/services/http/calls';
import type { Dashboard } from '#/services/session/basicData';

const report = backOffice('/vireon-report/cloud/v2/report', 'content');
const center = backOffice('/vireon-center/v2/report', 'content');

/** One business figure that the report service computes on demand. */
export interface DataBlockRow {
  dataBlockKey: string;
  dataBlockName: string;
  dataBlockGroup?: string;
  /** Absent for a top-level block. */
  dataBlockParentKey?: string;
  /** The block can be narrowed to one goods item or category. */
  supportItems?: boolean | number;
  /** The report right that grants it. */
  privilegeResourceName: string;
}

export const getDataBlocks = report.get<DataBlockRow[]>('/findAllDataBlocksV2');

const findDashboards = center.get<Dashboard[], { appUserNum: string | number }>('/findDataBlockDashboards', {
  read: (dashboards: Dashboard[] | null) => (dashboards ?? []).map((each) => ({ ...each, subscribe: true })),
});

/** The user's own arrangements of data blocks. */
export const getDashboards = (appUserNum: string | number) => findDashboards({ appUserNum });

/** Every block of the company, as delivered at the last sign-in. */
export const dataBlockRows: DataBlockRow[] = [];

/** Refilled in place, so whoever holds the list sees the new blocks. */
export function initDataBlocks(rows: DataBlockRow[]): void {
  dataBlockRows.splice(0, dataBlockRows.length, ...rows);
}
