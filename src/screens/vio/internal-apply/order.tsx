import { KeepChanges } from '#/documents/SavedDocument';
import { ApplicationBody } from '#/screens/vio/internal-apply/ApplicationBody';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ApplicationActions } from '#/trade/transfer/application/ApplicationActions';
import { useTransferApplication } from '#/trade/transfer/application/applicationDocument';

export type { DocumentParams as Params } from '#/services/navigation/routes';

/** Shows a new or saved application of a shop. */
const ApplicationOrder = () => (
  <KeepChanges document={useTransferApplication()}>
    <ApplicationBody />
  </KeepChanges>
);

export const StackScreen = defineScreen({
  name: 'vio/internal-apply/order',
  component: ApplicationOrder,
  options: { title: $t({ defaultMessage: '内部申请单' }), headerRight: () => <ApplicationActions /> },
});
