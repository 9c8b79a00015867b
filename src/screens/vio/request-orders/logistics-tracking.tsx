import { ScrollView, StyleSheet } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { TrackSteps } from '#/components/page/TrackSteps';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { ForeignPage } from '#/components/web/ForeignPage';
import { routePage } from '#/screens/vio/request-orders/routePage';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { clientReadByOutNum, logisticsBulletinBoard } from '#/trade/warehouse/logisticsService';
import { warehouseOf } from '#/trade/warehouse/warehouse';

export interface Params {
  /** The number of the transfer-out order that was made for the requisition. */
  id: string;
  /** The number of the receiving store. */
  branchNum: number;
}

async function readDelivery({ id, branchNum }: Params) {
  const { centerBranchNum } = getSession().user;
  const warehouse = warehouseOf(centerBranchNum);
  // Returns the place of a client. Without it there is no map, but the steps are still shown.
  const placeOf = (outClientNum: number) =>
    clientReadByOutNum({ ...warehouse, outClientNum }).catch((error) => void console.warn(error));
  const [steps, centre, store] = await Promise.all([
    logisticsBulletinBoard({ ...warehouse, outOrderFid: id }),
    placeOf(centerBranchNum),
    placeOf(branchNum),
  ]);
  return { steps, map: routePage(centre, store) };
}

/** Shows the state and the route of a delivery. */
function LogisticsTracking({ route }: ScreenProps<Params>) {
  const delivery = useLoad(() => readDelivery(route.params), [route.params]);
  return (
    <Page>
      <Loaded from={delivery}>
        {({ steps, map }) => (
          <>
            {map && <ForeignPage title={$t({ defaultMessage: '配送路线' })} html={map} />}
            <ScrollView style={map ? styles.below : undefined} contentContainerStyle={styles.steps}>
              {!steps.length && <NoData text={$t({ defaultMessage: '暂无配送进度' })} />}
              <TrackSteps steps={steps.map(({ desc, time }) => ({ title: desc, notes: time ? [time] : [] }))} />
            </ScrollView>
          </>
        )}
      </Loaded>
    </Page>
  );
}

const styles = StyleSheet.create({
  below: { flexGrow: 0, height: scaleSize(460), backgroundColor: '#fff' },
  steps: { padding: whitespace_lg },
});

export const StackScreen = defineScreen<Params>({
  name: 'vio/request-orders/logistics-tracking',
  component: LogisticsTracking,
  options: { title: $t({ defaultMessage: '配送跟踪' }) },
});
