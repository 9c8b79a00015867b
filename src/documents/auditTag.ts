import type { StateTag } from '#/documents/DocumentRow';
import { $t } from '#/services/text/intl';

export const pendingTag = (): StateTag => ({ type: 'warning', text: $t({ defaultMessage: '待审核' }) });
export const auditedTag = (): StateTag => ({ type: 'process', text: $t({ defaultMessage: '已审核' }) });

/** The state of a document that is saved first and audited later. */
export const auditTag = (isPending: boolean): StateTag => (isPending ? pendingTag() : auditedTag());
