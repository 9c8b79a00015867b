import type { BlockCode } from '#/trade/report/dashboard/cards';
import type { DataBlockForm } from '#/trade/report/dashboard/dataBlocks';
import { dataBlockMap } from '#/trade/report/dashboard/grantedBlocks';
import type { ReportQuery } from '#/trade/report/reportService';

/** Returns the request for a figure. `code` is only sent for blocks that can be limited to goods. */
export function periodForm({ start, end, type, branches }: ReportQuery, dataBlockKey: number, code?: BlockCode) {
  const narrows = !!code && dataBlockMap.get(dataBlockKey)?.supportItems;
  return {
    dateFrom: start,
    dateTo: end,
    dateRange: (type === '日' ? '天' : type) as DataBlockForm['dateRange'],
    branchNums: branches.map(({ branchNum }) => branchNum).join(','),
    dataBlockKey,
    categoryCode: narrows && typeof code === 'string' ? code : undefined,
    itemNum: narrows && typeof code === 'number' ? code : undefined,
  };
}
