import type { ReactNode } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { authUser } from '#/services/rights/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';
import { PURCHASE_RETURN_PRICE, RETURN_AUDIT } from '#/trade/purchase/return/returnDocument';
import { returnTotals } from '#/trade/purchase/return/returnLines';

interface Props {
  lines: readonly ReturnOrderLine[];
  /** Absent where the return can't be changed. */
  submit?: (how: { audit: boolean }) => Promise<void>;
  /** Lets a press through that only says why nothing can be saved yet. */
  explains?: boolean;
  above?: ReactNode;
}

/** The totals of what goes back, and the ways to save it. */
export function PurchaseReturnFooter({ lines, submit, explains = false, above }: Props) {
  const privileges = useSession(({ user }) => user.privileges);
  const { count, amount, money } = returnTotals(lines);
  return (
    <ActionFooter
      above={above}
      money={authUser(privileges, PURCHASE_RETURN_PRICE) ? money : '***'}
      count={count}
      amount={amount}
      actions={[
        submit && {
          text: $t({ defaultMessage: '保存' }),
          type: 'warning',
          disabled: !count && !explains,
          onPress: () => void submit({ audit: false }),
        },
        submit &&
          authUser(privileges, RETURN_AUDIT) && {
            text: $t({ defaultMessage: '审核' }),
            type: 'primary',
            disabled: !count && !explains,
            onPress: () => void submit({ audit: true }),
          },
      ]}
    />
  );
}
