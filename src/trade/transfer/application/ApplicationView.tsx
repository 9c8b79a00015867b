import type { ReactNode } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { DocumentNotes } from '#/documents/DocumentNotes';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { ApplicationLineCard } from '#/trade/transfer/application/ApplicationLineCard';
import {
  type Application,
  changeApplication,
  isAwaitingAudit,
  useApplicationOrder,
} from '#/trade/transfer/application/applicationDocument';
import { applicationFacts, findApplied } from '#/trade/transfer/application/applicationFacts';
import { goodsOfApplicationLine } from '#/trade/transfer/application/applicationLines';
import type { InnerOrderLine } from '#/trade/transfer/application/internalApply';

interface Props {
  application: Application;
  footer: ReactNode;
}

/** An application as the shop sees it: to be changed until it was audited. */
export function ApplicationView({ application, footer }: Props) {
  const order = useApplicationOrder(application);
  const isEditable = isAwaitingAudit(order);
  const { run: openLine } = useRequest(
    async (orderItem: InnerOrderLine) => ({
      orderItem,
      item: await goodsOfApplicationLine(orderItem, order, 'queryInventory'),
    }),
    {
      onSuccess: ({ item, orderItem }) =>
        item && navigate('vio/internal-apply/detail', { item, orderItem, doc: application.key }),
    },
  );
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
          onPress={(pressed) => void openLine(pressed)}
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
