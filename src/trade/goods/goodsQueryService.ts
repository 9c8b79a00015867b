import { backOffice } from '#/services/http/calls';
import type { Paging } from '#/services/http/paging';

/** What a supplier has to do with one goods. */
export interface ItemSupplier {
  supplierNum: number;
  supplierName: string;
  branchName?: string;
  storeItemSupplierLastestPrice?: number;
  storeItemSupplierLastestTime?: string;
}

interface ItemSupplierQuery extends Paging {
  itemNum: number;
  branchNums: number | string;
  supplierNum?: number;
  supplierName?: string;
  sortField?: string;
  sortType?: 'ASC' | 'DESC';
}

/** Who supplies the goods. */
export const getSuppliers = backOffice('/vireon-center/v2/purchase', 'content').postList<
  ItemSupplier,
  ItemSupplierQuery
>('/storeItemSupplier/find');
