import { SavedDocument } from '#/documents/SavedDocument';
import { ApplicationBody } from '#/screens/vio/internal-apply/ApplicationBody';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ApplicationActions } from '#/trade/transfer/application/ApplicationActions';
import { applicationOpening } from '#/trade/transfer/application/applicationDocument';

export interface Params {
  /** The number of the application. */
  id: string;
}

/** Shows the application of a notice. */
const ApplicationInfo = ({ route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => applicationOpening({ innerOrderFid: route.params.id })}>
    {() => <ApplicationBody />}
  </SavedDocument>
);

export const StackScreen = defineScreen<Params>({
  name: 'vio/internal-apply/order-info',
  component: ApplicationInfo,
  options: { title: $t({ defaultMessage: '内部申请单' }), headerRight: () => <ApplicationActions /> },
});
