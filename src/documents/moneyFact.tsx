import { Money } from '#/components/money/Money';
import type { Fact } from '#/documents/DocumentRow';
import type { AuthoritySpec } from '#/services/rights/authority';
import { $t } from '#/services/text/intl';

/** The money of a document, as a fact of its row. */
export const moneyFact = (
  money: number | undefined,
  authority?: AuthoritySpec,
  label = $t({ defaultMessage: '金额：' }),
): Fact => [label, <Money key="money" size="sm" price={money} authority={authority} />];
