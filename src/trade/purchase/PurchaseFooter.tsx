import type { ReactNode } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';

interface Props {
  /** What the lines that count add up to. */
  totals: { count: number; amount: number | string; money: number; present?: number | string };
  /** The right to see the money. */
  priceRight: string;
  /** The right to audit. */
  auditRight: string;
  /** Absent where the document can't be changed. */
  submit?: (how: { audit: boolean }) => Promise<void>;
  /** Some may audit what they may not change. */
  maySave?: boolean;
  /** Where no line counts, unless given. A press that is let through says why nothing can be saved. */
  disabled?: boolean;
  /** The box that ticks all lines. */
  above?: ReactNode;
}

/** The totals of an order, a receipt or a return, and the ways to save it. */
export function PurchaseFooter({ totals, priceRight, auditRight, submit, maySave = true, disabled, above }: Props) {
  const { count, amount, money, present } = totals;
  return (
    <>
      {!!present && (
        <Card>
          <Text size="h3" color="dark">
            {$t({ defaultMessage: '赠品数量：' })}
            {present}
          </Text>
        </Card>
      )}
      <ActionFooter
        above={above}
        money={may(priceRight) ? money : '***'}
        count={count}
        amount={amount}
        actions={
          submit
            ? saveAndAudit(submit, {
                maySave,
                mayAudit: may(auditRight),
                disabled: disabled ?? !count,
              })
            : []
        }
      />
    </>
  );
}
