import { formFacts } from '#/components/form/formFacts';
import { confirm } from '#/components/overlay/ask';
import { isAllowed } from '#/components/session/isAllowed';
import { alike } from '#/documents/alike';
import { idInRecord } from '#/documents/attempt';
import { readAgain } from '#/documents/readAgain';
import type { SavedKind } from '#/documents/savedKind';
import { getSuppliers } from '#/services/partners/partners';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { SupplierRecord } from '#/trade/purchase/supplier/supplier';
import { supplierGroups } from '#/trade/purchase/supplier/supplierRows';
import { getSupplierShareInfo, saveSupplier } from '#/trade/purchase/supplier/supplierService';

export interface EditedSupplier {
  record: SupplierRecord;
  opened: SupplierRecord;
}

/** More than the number of suppliers that one name can match. */
const ALL = 1000;

/** How a supplier is saved. It has no request id: after a lost reply a new one is found by its code. */
export const supplierRecordKind: SavedKind<EditedSupplier, SupplierRecord> = {
  number: idInRecord('supplierNum'),
  checks: [
    () => isAllowed('供应商编辑'),
    () => confirm($t({ defaultMessage: '请确认是否保存供应商?' }), { title: $t({ defaultMessage: '保存' }) }),
    readAgain(
      async ({ opened: { supplierNum } }) => (supplierNum ? getSupplierShareInfo({ supplierNum }) : undefined),
      {
        facts: (supplier) =>
          supplierGroups(supplier, async () => undefined).flatMap(({ rows }) => formFacts(supplier, rows)),
      },
    ),
  ],
  send: ({ record }) => saveSupplier(record, getSession().user.branchNum),
  numberIn: ({ supplierNum }) => supplierNum,
  find: async ({ record: { supplierCode, supplierName } }) => {
    const named = await getSuppliers({ offset: 0, limit: ALL, queryWord: supplierName.trim(), queryShared: true });
    return alike(named, 'supplierNum', { supplierCode, supplierName });
  },
};
