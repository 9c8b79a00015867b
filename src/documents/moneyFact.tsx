import { Money } from '#/components/money/Money';
import type { Fact } from '#/documents/DocumentRow';
import type { AuthoritySpec } from '#/services/rights/authority';
import { $t } from '#/services/text/intl';

/** What a document comes to, as its list says it. */
export const moneyFact = (
  money: number | undefined,
  authority?: AuthoritySpec,
  label = $t({ defaultMessage: '金额：' }),
): Fact => [label, <Money key="money" size="sm" price={money} authority={authority} />];
