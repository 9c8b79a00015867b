import { CameraScanner } from '#/components/media/CameraScanner';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ApplicationList } from '#/trade/transfer/application/ApplicationList';
import type { ApplicationListParams } from '#/trade/transfer/application/applicationFilter';
import { useOpenApplication } from '#/trade/transfer/application/useOpenApplication';

/** Shows the applications that shops have sent to the centre. */
function CentreApplications({ navigation, route }: ScreenProps<ApplicationListParams>) {
  const { open, scan } = useOpenApplication(
    ({ key: doc }) => navigate('vio/center-internal-apply/order', { doc }),
    true,
  );
  return <ApplicationList navigation={navigation} params={route.params} onOpen={open} onScan={scan} />;
}

export const StackScreen = defineScreen<ApplicationListParams>({
  name: 'vio/center-internal-apply/orders',
  component: CentreApplications,
  options: { title: $t({ defaultMessage: '内部申请单' }), headerRight: () => <CameraScanner /> },
});
