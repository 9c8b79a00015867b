import type { ReactNode } from 'react';
import type { FormGroup } from '#/components/form/formRows';
import { useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { useDocument } from '#/documents/openDocument';
import { RecordEditor } from '#/documents/RecordEditor';
import { opens } from '#/documents/resultPage';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import type { MoneyState } from '#/trade/fund/moneyRecord';
import {
  mayEditPreSettlement,
  openingOf,
  type PreSettlement,
  type PreSettlementKind,
  savesPreSettlement,
} from '#/trade/fund/preSettlement';

interface Props<State extends MoneyState<PreSettlement>> {
  kind: PreSettlementKind<State>;
  groups: (state: State) => readonly FormGroup<State['record']>[];
  /** Stands below the rows. */
  children?: (editable: boolean) => ReactNode;
}

/** The editor of an unfinished or saved prepayment or advance receipt. */
export function PreSettlementEditor<State extends MoneyState<PreSettlement>>({ kind, groups, children }: Props<State>) {
  const document = useDocument(kind.slice);
  const record: State['record'] = useDocumentState(document, (state) => state.record);
  const editable = mayEditPreSettlement(kind, record);
  const { preSettlementNo, preSettlementCreator, preSettlementAuditor, preSettlementAuditTime } = record;
  return (
    <RecordEditor
      document={document}
      kind={savesPreSettlement(kind)}
      editable={editable}
      groups={groups}
      buttons={{ save: true, audit: true, remove: (saved) => kind.remove({ preSettlementNo: saved.preSettlementNo }) }}
      open={opens(
        (number) => openingOf(kind)({ preSettlementNo: number }),
        (doc) => navigate(kind.editor, { doc }),
      )}
      again={{ route: kind.list }}
      head={
        !!preSettlementNo && (
          <InfoCard
            facts={[
              [$t({ defaultMessage: '单据号' }), preSettlementNo],
              // Absent from a new record until it is opened again.
              !!preSettlementCreator && [
                $t({ defaultMessage: '制单人' }),
                joined(' ', preSettlementCreator, kind.madeAt(record)),
              ],
              !!preSettlementAuditor && [
                $t({ defaultMessage: '审核人' }),
                joined(' ', preSettlementAuditor, preSettlementAuditTime),
              ],
            ]}
          />
        )
      }
    >
      {children?.(editable)}
    </RecordEditor>
  );
}
