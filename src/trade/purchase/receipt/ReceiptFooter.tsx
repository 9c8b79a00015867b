import type { ComponentProps, ReactNode } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { authUser } from '#/services/rights/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import { RECEIVE_PRICE } from '#/trade/purchase/receipt/receiptDocument';
import { receiptTotals } from '#/trade/purchase/receipt/receiptLines';

interface Props {
  /** Those that count. */
  lines: readonly ReceiveOrderLine[];
  /** Absent where the receipt can't be changed. */
  submit?: (how: { audit: boolean }) => Promise<void>;
  maySave?: boolean;
  /** Lets a press through that only says why nothing can be saved yet. */
  explains?: boolean;
  above?: ReactNode;
}

/** The totals of what has arrived, and the ways to save it. */
export function ReceiptFooter({ lines, submit, maySave = true, explains = false, above }: Props) {
  const privileges = useSession(({ user }) => user.privileges);
  const { count, amount, money, present } = receiptTotals(lines);
  const action = (
    text: string,
    type: 'warning' | 'primary',
    audit: boolean,
  ): ComponentProps<typeof ActionFooter>['actions'][number] =>
    submit && { text, type, disabled: !count && !explains, onPress: () => void submit({ audit }) };
  return (
    <>
      {present !== 0 && (
        <Card>
          <Text size="h3" color="dark">
            {$t({ defaultMessage: '赠品数量：' })}
            {present}
          </Text>
        </Card>
      )}
      <ActionFooter
        above={above}
        money={authUser(privileges, RECEIVE_PRICE) ? money : '***'}
        count={count}
        amount={amount}
        actions={[
          maySave && action($t({ defaultMessage: '保存' }), 'warning', false),
          authUser(privileges, '收货单审核') && action($t({ defaultMessage: '审核' }), 'primary', true),
        ]}
      />
    </>
  );
}
