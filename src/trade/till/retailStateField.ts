import { stateFieldOf } from '#/documents/list/filterFields';
import { $t } from '#/services/text/intl';

/** A filter field for the state of documents of the retail service. */
export const retailStateField = () =>
  stateFieldOf('states', '', [
    { value: 'AUDITED', label: $t({ defaultMessage: '已审核' }) },
    { value: 'CREATED', label: $t({ defaultMessage: '未审核' }) },
    { value: 'CANCELED', label: $t({ defaultMessage: '作废', description: 'state' }) },
  ]);
