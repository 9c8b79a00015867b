import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { VirtualList } from '#/components/list/VirtualList';
import { Card } from '#/components/page/Card';
import { NoData } from '#/components/page/NoData';
import { Text } from '#/components/text/Text';
import { commonStyles } from '#/components/theme/commonStyles';
import { whitespace_xs } from '#/components/theme/themeTokens';
import { useSteps } from '#/documents/steps';
import { moneyText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import { isAudited, isOnPlatform } from '#/trade/mall/live/liveRoom';
import type { LiveRoom, RoomGoods } from '#/trade/mall/live/liveRoomService';
import { type GoodsAt, roomGoodsSteps } from '#/trade/mall/live/roomGoodsSteps';

interface Props {
  room: LiveRoom;
  goods: readonly RoomGoods[];
  reload: () => void;
  mayEdit: boolean;
}

/** The goods of a room. After the audit they are put on sale, shown and sorted here. */
export function RoomGoodsList({ room, goods, reload, mayEdit }: Props) {
  const take = useSteps(reload);
  const isVhall = isOnPlatform(room);
  const steps = roomGoodsSteps();
  const facts = ({ settings, on_sale, serial_num }: RoomGoods) => {
    const price = moneyText(isVhall ? settings?.discount_price : settings?.price);
    return [
      $t({ defaultMessage: '价格：￥{price}' }, { price }),
      isAudited(room) &&
        $t(
          { defaultMessage: '状态：{state}' },
          {
            state: on_sale
              ? $t({ defaultMessage: '上架', description: 'state' })
              : $t({ defaultMessage: '下架', description: 'state' }),
          },
        ),
      isAudited(room) && isVhall && $t({ defaultMessage: '排序：{number}' }, { number: serial_num ?? '' }),
    ];
  };
  return (
    <VirtualList
      data={goods}
      keyExtractor={({ id }) => String(id)}
      extraData={[goods, room.state, mayEdit]}
      ListEmptyComponent={<NoData text={$t({ defaultMessage: '还没有商品' })} />}
      renderItem={({ item }) => {
        const at: GoodsAt = { room: room.id!, goods: item, all: goods, isVhall };
        return (
          <Card style={commonStyles.card}>
            <Text size="h3" color="dark" fontWeight="bold">
              {item.show_name}
            </Text>
            {facts(item).map(
              (fact) =>
                fact && (
                  <Text key={fact} size="h4" color="grey">
                    {fact}
                  </Text>
                ),
            )}
            {mayEdit && isAudited(room) && (
              <View style={styles.steps}>
                {steps
                  .filter(({ isOffered }) => isOffered(at))
                  .map((step) => (
                    <Button key={step.text} size="xs" type="ghost" onPress={() => void take(step, at)}>
                      {step.text}
                    </Button>
                  ))}
              </View>
            )}
          </Card>
        );
      }}
    />
  );
}

const styles = StyleSheet.create({
  steps: { flexDirection: 'row', flexWrap: 'wrap', gap: whitespace_xs, marginTop: whitespace_xs },
});
