import type { StateTag } from '#/documents/DocumentRow';
import { $t } from '#/services/text/intl';

const tags = (): Record<string, StateTag> => ({
  CREATED: { type: 'warning', text: $t({ defaultMessage: '制单' }) },
  AUDITED: { type: 'success', text: $t({ defaultMessage: '已审核' }) },
  VERIFIED: { type: 'danger', text: $t({ defaultMessage: '已核销' }) },
  CANCELED: { type: 'disabled', text: $t({ defaultMessage: '已作废' }) },
  VERIFYING: { type: 'process', text: $t({ defaultMessage: '核销中' }) },
});

/** The state of a payable, a payment and the like at the fund server. */
export const fundOrderTag = ({ state }: { state: string }): StateTag | undefined => tags()[state];
