import type { ReactNode } from 'react';
import { DocumentNotes } from '#/documents/DocumentNotes';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { $t } from '#/services/text/intl';
import { ApplicationLineCard } from '#/trade/transfer/application/ApplicationLineCard';
import {
  type Application,
  changeApplication,
  isAwaitingAudit,
  useApplicationOrder,
} from '#/trade/transfer/application/applicationDocument';
import { applicationFacts, findApplied } from '#/trade/transfer/application/applicationFacts';
import { useOpenLine } from '#/trade/transfer/application/useOpenLine';

interface Props {
  application: Application;
  footer: ReactNode;
}

/** An application as the shop sees it. It can be changed until its audit. */
export function ApplicationView({ application, footer }: Props) {
  const order = useApplicationOrder(application);
  const isEditable = isAwaitingAudit(order);
  const openLine = useOpenLine(application, 'vio/internal-apply/detail');
  return (
    <DocumentScreen
      lines={order.innerOrderDetails}
      extraData={isEditable}
      find={findApplied}
      keyExtractor={({ innerOrderDetailNum }) => String(innerOrderDetailNum)}
      renderLine={(line) => (
        <ApplicationLineCard
          application={application}
          line={line}
          editable={isEditable}
          showsApproved={!isEditable}
          onPress={openLine}
        />
      )}
      head={
        <>
          <InfoCard
            facts={[
              ...applicationFacts(order),
              !!order.innerOrderApproveMemo && [$t({ defaultMessage: '批复备注' }), order.innerOrderApproveMemo],
            ]}
          />
          {isEditable && (
            <DocumentNotes
              memo={order.innerOrderMemo}
              onChangeMemo={(innerOrderMemo) => changeApplication(application, { innerOrderMemo })}
            />
          )}
        </>
      }
      footer={footer}
    />
  );
}
