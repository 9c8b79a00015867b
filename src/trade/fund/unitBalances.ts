import type { FundSettlementUnit } from '#/services/fund/fundAccountService';
import {
  type FundBusinessType,
  fetchBusinessInfos,
  getBalance,
  type ReceiptOrderBalance,
} from '#/services/fund/fundPaymentService';
import { moneyText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import { findDefaultGroup } from '#/trade/payment/ownUnits';
import { availableOf } from '#/trade/payment/paymentOrder';

/** The balance of a settlement unit for one business type, in yuan. */
interface BusinessBalanceRow {
  title: string;
  type: string;
  /** "1200.00"; "--" for an unknown balance. */
  amount: string;
  frozen_amount: string;
  /** The available part. */
  use_amount: string;
}

/** Business types that each company can define itself. */
const OWN_TYPES = ['拓展单据类型1', '拓展单据类型2'];

const usualTypes = () => [
  { title: $t({ defaultMessage: '商品货款' }), type: '商品' },
  { title: $t({ defaultMessage: '储值卡款' }), type: '储值卡' },
  { title: $t({ defaultMessage: '业务费用' }), type: '业务费用' },
  { title: $t({ defaultMessage: '费用' }), type: '费用' },
];

/** The balances to show, in the order of their rows. The fund server has the names of the company's own types. */
export const balanceTypes = (named: readonly FundBusinessType[]) => [
  ...usualTypes(),
  ...OWN_TYPES.flatMap((type) => {
    const own = named.length > usualTypes().length && named.find(({ business_type }) => business_type === type);
    return own ? [{ title: own.name, type }] : [];
  }),
];

/** The rows before the balances have loaded. */
export const unknownBalances = (text: string): BusinessBalanceRow[] =>
  usualTypes().map((each) => ({ ...each, amount: text, frozen_amount: text, use_amount: text }));

export function balanceRow(
  { title, type }: Pick<BusinessBalanceRow, 'title' | 'type'>,
  balance: ReceiptOrderBalance,
): BusinessBalanceRow {
  return {
    title,
    type,
    amount: moneyText(balance.amount),
    frozen_amount: moneyText(balance.frozen_amount),
    use_amount: moneyText(availableOf(balance)),
  };
}

/**
 * Reads the balances of the unit, or without one those of the user's branch. Rejects where the group can't be read, as
 * the fund server would add up all groups. `tell` gets the error when the company's own types can't be read.
 */
export async function findBalances(
  unit: FundSettlementUnit | undefined,
  tell: (error: unknown) => void,
): Promise<BusinessBalanceRow[]> {
  const [group, named] = await Promise.all([findDefaultGroup(), fetchBusinessInfos().catch(tell)]);
  const where = { dst_unit_id: unit?.id ?? '', src_group_id: group?.id };
  return Promise.all(
    balanceTypes(named ?? []).map(async (row) =>
      balanceRow(row, (await getBalance({ business_types: [row.type], ...where })) ?? {}),
    ),
  );
}
