import type { Fact } from '#/documents/DocumentRow';
import { $t } from '#/services/text/intl';

interface Trail {
  maker?: string;
  madeAt?: string;
  auditor?: string;
  auditedAt?: string;
}

/** The maker of a document and the time while it waits for its audit, its auditor after that. */
export const auditFacts = (isPending: boolean, { maker, madeAt, auditor, auditedAt }: Trail): readonly Fact[] =>
  isPending
    ? [
        [$t({ defaultMessage: '制单人：' }), maker],
        [$t({ defaultMessage: '制单时间：' }), madeAt],
      ]
    : [
        [$t({ defaultMessage: '审核人：' }), auditor],
        [$t({ defaultMessage: '审核时间：' }), auditedAt],
      ];
