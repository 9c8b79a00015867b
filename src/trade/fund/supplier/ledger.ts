import { auditFacts } from '#/documents/auditFacts';
import type { Fact } from '#/documents/DocumentRow';
import { twoDecimals } from '#/services/fund/money';
import { readPages } from '#/services/fund/readPages';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  type FundSupplier,
  findPayableOrderService,
  findPaymentOrderService,
  findsettlementunitService,
  type SupplierFundOrder,
  type SupplierOrderQuery,
} from '#/trade/fund/supplier/supplierFundService';

/** Rights at the fund server. Buttons stay visible without them. */
export const supplierRights = {
  editPayables: '供应商资金账务应付单编辑',
  auditPayables: '供应商资金账务应付单审核',
  editPayments: '供应商资金账务付款单编辑',
  auditPayments: '供应商资金账务付款单审核',
} as const;

/** The last user who has worked on an order, and its money. */
export const supplierOrderFacts = (order: SupplierFundOrder): Fact[] => [
  ...auditFacts(order.state === 'CREATED', {
    maker: order.create_by_name || '-',
    madeAt: order.create_at || '-',
    auditor: order.audit_by_name || '-',
    auditedAt: order.audit_at || '-',
  }),
  [$t({ defaultMessage: '单据金额：' }), twoDecimals(order.total_amount)],
];

/** Reads the unit of the user's branch. Throws without one, as the fund server would answer for all branches. */
export async function findOwnUnit(): Promise<number | string> {
  const unit = await findsettlementunitService({ branch_id: getSession().user.branchUserCenterId });
  if (!unit?.id) throw new Error($t({ defaultMessage: '当前门店没有往来单位，请联系管理员' }));
  return unit.id;
}

/** The fields of a query for the orders between the branch and a supplier. */
export const between = (
  src_unit_id: number | string,
  { settlement_unit_id }: Pick<FundSupplier, 'settlement_unit_id'>,
) => ({
  company_id: getSession().user.bookCode,
  src_unit_id,
  dst_unit_id: settlement_unit_id,
});

/** Searches the orders between the branch and a supplier. Voided ones are ignored. */
const finder =
  <Order extends SupplierFundOrder>(find: (query: SupplierOrderQuery) => Promise<Order[]>) =>
  async (
    supplier: Pick<FundSupplier, 'settlement_unit_id'>,
    matches: (order: Order) => boolean,
  ): Promise<Order | undefined> => {
    const partners = between(await findOwnUnit(), supplier);
    const isWanted = (order: Order) => order.state !== 'CANCELED' && matches(order);
    return (await readPages((paging) => find({ ...paging, ...partners }), isWanted)).find(isWanted);
  };
export const findPayable = finder(findPayableOrderService);
export const findPayment = finder(findPaymentOrderService);
