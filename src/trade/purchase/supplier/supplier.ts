import type { Supplier } from '#/services/partners/partners';
import { $t } from '#/services/text/intl';

/** The master data of a supplier. */
export interface SupplierRecord extends Omit<Supplier, 'supplierNum'> {
  /** Absent until the supplier is saved. */
  supplierNum?: number;
  supplierCode: string;
  /** A search text in addition to the name. */
  supplierPin?: string;
  /** The name of the supplier's type. */
  supplierKind?: string;
  /** Days of the month, joined by ",". */
  supplierSettleDays?: string;
  /** In days. */
  supplierSettlePeriod?: number;
  supplierSettlementType?: string;
  supplierSettlementModel?: string;
  /** Other branches may buy from the supplier. */
  supplierShared?: boolean;
  areaBranch?: boolean;
  supplierAddr?: string;
  supplierMemo?: string;
  timestamp?: string;
}

const plainSupplier: SupplierRecord = {
  supplierCode: '',
  supplierName: '',
  supplierPin: '',
  supplierKind: '',
  supplierLinkman: '',
  supplierLinktel: '',
  supplierMethod: '购销',
  supplierSettleDays: '1',
  supplierSettlePeriod: 30,
  supplierSettlementType: '临时指定',
};

export const newSupplier: SupplierRecord = {
  ...plainSupplier,
  supplierSettlementModel: '所属门店结算',
  supplierShared: false,
  areaBranch: false,
};

/** A supplier that is added while the user edits a product. The settlement branch and the sharing are left open. */
export const newGoodsSupplier: SupplierRecord = {
  ...plainSupplier,
  supplierAddr: '',
  supplierMemo: '',
  timestamp: '',
};

const LAST_DAY = 31;
const LONGEST_PERIOD = 9999;

/** Returns why a change is refused. The first wrong day decides. */
export function supplierProblem({ supplierSettleDays = '', supplierSettlePeriod = 0 }: Partial<SupplierRecord>) {
  for (const day of supplierSettleDays.split(',').map(Number)) {
    if (Number.isNaN(day)) return $t({ defaultMessage: '结算日期不是正常数字或者逗号隔开的数字' });
    if (day > LAST_DAY) return $t({ defaultMessage: '结算日期不可以超过31' });
  }
  if (supplierSettlePeriod > LONGEST_PERIOD) {
    return $t({ defaultMessage: '结算周期不可以超过{limit}' }, { limit: LONGEST_PERIOD });
  }
  return undefined;
}
