import { ActionFooter } from '#/components/button/ActionFooter';
import { savedAs, showResult } from '#/documents/resultPage';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { navigate } from '#/services/navigation/rootNavigation';
import { ApplicationView } from '#/trade/transfer/application/ApplicationView';
import {
  isAwaitingAudit,
  useApplicationOrder,
  useTransferApplication,
} from '#/trade/transfer/application/applicationDocument';
import { applicationTotals } from '#/trade/transfer/application/applicationFacts';
import { applicationKind } from '#/trade/transfer/application/applicationKind';

/** Shows the whole application of a shop to move goods. */
export function ApplicationBody() {
  const application = useTransferApplication();
  const order = useApplicationOrder(application);
  const submit = useDocumentSubmit(applicationKind, application, (saved) =>
    showResult({
      document: savedAs(application, saved, (id) => navigate('vio/internal-apply/order-info', { id })),
      again: { route: 'vio/internal-apply/orders' },
      replaces: !!application.key,
      clear: saved.clear,
    }),
  );
  const disabled = !order.innerOrderDetails.length;
  return (
    <ApplicationView
      application={application}
      footer={
        <ActionFooter
          {...applicationTotals(order)}
          actions={isAwaitingAudit(order) ? saveAndAudit(submit, { disabled }) : []}
        />
      }
    />
  );
}
