import type { ReactNode } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';

interface Props {
  /** Totals of the lines that would be saved. */
  totals: { count: number; amount: number | string; money: number; present?: number | string };
  /** The right to see the money. */
  priceRight: string;
  /** The right to audit. */
  auditRight: string;
  /** Absent where the document is read-only. */
  submit?: (how: { audit: boolean }) => Promise<void>;
  /** False for users who may audit a document, but not change it. */
  maySave?: boolean;
  /** Default: true without lines. When the button stays enabled, a press shows why the document can't be saved. */
  disabled?: boolean;
  /** Drawn above the totals, such as the box that ticks all lines. */
  above?: ReactNode;
}

/** Shows the totals of an order, a receipt or a return, and the buttons that save it. */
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
