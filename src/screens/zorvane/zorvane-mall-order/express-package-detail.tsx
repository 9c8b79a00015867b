import dayjs from 'dayjs';
import { ScrollView, StyleSheet } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { Card } from '#/components/page/Card';
import { Page } from '#/components/page/Page';
import { Spin } from '#/components/page/Spin';
import { TrackSteps } from '#/components/page/TrackSteps';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { openMaps } from '#/components/web/openMaps';
import { InfoCard } from '#/documents/InfoCard';
import { renderMemo } from '#/screens/zorvane/zorvane-mall-order/MallOrderHead';
import { errorCode } from '#/services/http/reply';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { linesOf, waybillsOf } from '#/trade/mall/saleOrder/saleOrder';
import { expressCompany, expressPackageRead, NO_LOOK_UPS_LEFT } from '#/trade/mall/saleOrder/shipping';
import type { ZorvaneSaleOrder } from '#/trade/mall/saleOrder/zorvaneOrderService';

export interface Params {
  saleOrderDetail: ZorvaneSaleOrder;
  /** One waybill number. */
  express_no: string;
}

const timestampToTime = (milliseconds: number): string => dayjs(milliseconds).format('YYYY-MM-DD HH:mm:ss');

/** Returns the carrier of the line in the parcel. */
const companyOf = ({ saleOrderDetail, express_no }: Params): string =>
  linesOf(saleOrderDetail).find((line) => waybillsOf(line).includes(express_no))?.param?.express_company ?? '';

/** Reads the route of the parcel. Without a known carrier there is none. */
async function track({ saleOrderDetail: { id }, express_no }: Params, name: string) {
  const company = (await expressCompany())[name];
  const found = company ? await expressPackageRead({ id, express_no, company }) : undefined;
  return found?.path_item_list ?? [];
}

/** Shows the route and the receiver of a parcel. */
function ParcelTracking({ route: { params } }: ScreenProps<Params>) {
  const { saleOrderDetail: order, express_no } = params;
  const company = companyOf(params);
  const { data: path = [], error, isLoading } = useLoad(() => track(params, company), [params, company]);
  const { pick_address = '', pick_name = '', pick_phone } = order;
  const showOnMap = () =>
    void openMaps({
      longitude: String(order.pick_longitude ?? ''),
      latitude: String(order.pick_latitude ?? ''),
      title: pick_address,
      content: '',
    });
  return (
    <Page>
      <ScrollView contentContainerStyle={styles.cards}>
        <Card
          header={
            <Text size="h1" color="primary" fontWeight="bold">
              #{order.id}
            </Text>
          }
        >
          <Text size="h3" color="dark" onPress={showOnMap}>
            {$t({ defaultMessage: '收货地址：' })}
            {pick_address}
          </Text>
          <Text size="h3" color="dark">
            {$t({ defaultMessage: '收货人：' })}
            <Text color="primary">{pick_name}</Text>
            {' · '}
            <Text tel={pick_phone}>{pick_phone}</Text>
          </Text>
          {renderMemo(order)}
        </Card>
        <InfoCard
          facts={[
            [$t({ defaultMessage: '运单号' }), express_no],
            [$t({ defaultMessage: '快递公司' }), company],
          ]}
        />
        {errorCode(error) === NO_LOOK_UPS_LEFT && (
          <Card>
            <Text size="h3" color="warning">
              {$t({ defaultMessage: '快递轨迹查询余量不足，请充值后重新查询' })}
            </Text>
          </Card>
        )}
        {path.length > 0 && (
          <Card>
            <TrackSteps
              steps={path.map(({ action_msg, action_time }) => ({
                title: action_msg,
                notes: [timestampToTime(action_time)],
              }))}
            />
          </Card>
        )}
      </ScrollView>
      {isLoading && <Spin toast />}
    </Page>
  );
}

const styles = StyleSheet.create({ cards: { gap: whitespace, paddingBottom: whitespace } });

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-mall-order/express-package-detail',
  component: ParcelTracking,
  options: { title: $t({ defaultMessage: '物流记录' }) },
});
