import { openLine } from '#/documents/openLine';
import type { GoodsRecord } from '#/services/goods/records';
import { type Process, processLineFor } from '#/trade/production/receipt/processDocument';

/** Opens the editor on the line of the goods. */
export const openProcessLine = (process: Process, goods: GoodsRecord): void =>
  openLine('vio/branch-process/detail', {
    item: processLineFor(process, goods),
    branchNum: process.get().order.branchNum,
    doc: process.key,
  });
