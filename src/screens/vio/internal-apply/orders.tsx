import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { CameraScanner } from '#/components/media/CameraScanner';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ApplicationList } from '#/trade/transfer/application/ApplicationList';
import { typesOfUser } from '#/trade/transfer/application/applicationDocument';
import type { ApplicationListParams } from '#/trade/transfer/application/applicationFilter';
import { internalApplySlice } from '#/trade/transfer/application/internalApply';
import { useOpenApplication } from '#/trade/transfer/application/useOpenApplication';

/** Shows the applications of the user's shops. */
function Applications({ navigation, route }: ScreenProps<ApplicationListParams>) {
  const { open, scan } = useOpenApplication(({ key: doc }) => navigate('vio/internal-apply/order', { doc }));
  return (
    <ApplicationList
      navigation={navigation}
      params={route.params}
      onOpen={open}
      onScan={scan}
      bar={<UnfinishedCard slice={internalApplySlice} goOn={() => navigate('vio/internal-apply/order', THE_DRAFT)} />}
      footer={
        typesOfUser().length > 0 && (
          <ConfirmFooter onPress={() => navigate('vio/internal-apply/preselect')}>
            {$t({ defaultMessage: '新增申请' })}
          </ConfirmFooter>
        )
      }
    />
  );
}

export const StackScreen = defineScreen<ApplicationListParams>({
  name: 'vio/internal-apply/orders',
  component: Applications,
  options: { title: $t({ defaultMessage: '内部申请' }), headerRight: () => <CameraScanner /> },
});
