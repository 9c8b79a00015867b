import { $t } from '#/services/text/intl';

/** A filter field for the state of documents of the retail service. */
export const retailStateField = () => ({
  key: 'states' as const,
  type: 'radio' as const,
  label: $t({ defaultMessage: '单据状态' }),
  group: [
    { value: '', label: $t({ defaultMessage: '全部' }) },
    { value: 'AUDITED', label: $t({ defaultMessage: '已审核' }) },
    { value: 'CREATED', label: $t({ defaultMessage: '未审核' }) },
    { value: 'CANCELED', label: $t({ defaultMessage: '作废', description: 'state' }) },
  ],
});
