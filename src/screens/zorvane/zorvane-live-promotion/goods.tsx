import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { GoodsItem } from '#/components/goods/GoodsItem';
import { useSelection } from '#/components/hooks/useSelection';
import { Check } from '#/components/input/Check';
import { ListItem } from '#/components/list/ListItem';
import { Search } from '#/components/list/Search';
import { Price } from '#/components/money/Price';
import { NoData } from '#/components/page/NoData';
import { Text } from '#/components/text/Text';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { LiveGoodsChoice } from '#/trade/mall/live/liveGoods';
import { getliveProducts, type LiveGoods } from '#/trade/mall/live/liveRoomService';

export interface Params extends LiveGoodsChoice {
  onChange: (goods: LiveGoods[]) => void;
}

interface RowProps {
  goods: LiveGoods;
  checked: boolean;
  changeChecked: () => void;
}

const LiveGoodsRow = ({ goods, checked, changeChecked }: RowProps) => {
  const { show_name, variant, settings } = goods;
  return (
    <ListItem role="checkbox" aria-checked={checked} onPress={changeChecked} extra={<Check checked={checked} />}>
      <GoodsItem
        itemName={show_name}
        url={settings?.image || settings?.cover_img_url}
        compress={false}
        itemSpec={
          <Text size="sm" color="grey" numberOfLines={1}>
            {variant}
          </Text>
        }
      >
        <Price price={settings?.price} />
      </GoodsItem>
    </ListItem>
  );
};

/** Chooses goods of the mall's live library for a room. */
function LiveGoodsPicker({ navigation, route: { params } }: ScreenProps<Params>) {
  const { value, isVhall = false, onChange } = params;
  const chosen = useSelection<LiveGoods>([], ({ id }) => id);
  const [hasFailed, setFailed] = useState(false);
  const isInRoom = ({ id, variant_id }: LiveGoods) =>
    value.some((goods) => goods.id === id || (!!variant_id && goods.variant_id === variant_id));
  return (
    <Search<LiveGoods>
      preSearch
      delay={0}
      limit={30}
      placeholder={$t({ defaultMessage: '输入直播商品名称查询' })}
      fetch={({ page, limit, keywords }) => {
        const found = getliveProducts({
          page_number: page,
          page_size: limit,
          states: ['AUDITED'],
          show_name: keywords,
          platform: isVhall ? 'V_HALL' : 'WEAPP',
        });
        found.then(
          () => setFailed(false),
          () => setFailed(true),
        );
        return found;
      }}
      keyExtractor={({ id }) => String(id)}
      extraData={chosen.items}
      hides={isInRoom}
      renderItem={({ item }) => (
        <LiveGoodsRow goods={item} checked={chosen.has(item)} changeChecked={() => chosen.press(item)} />
      )}
      // After a failure the list shows the reason, and can be loaded again.
      ListEmptyComponent={
        hasFailed ? undefined : <NoData type="goods" text={$t({ defaultMessage: '加速备货中，敬请期待~' })} />
      }
      footer={
        <ConfirmFooter
          onPress={() => {
            onChange(chosen.items);
            navigation.goBack();
          }}
        >
          {$t({ defaultMessage: '添加商品' })}
        </ConfirmFooter>
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-live-promotion/goods',
  component: LiveGoodsPicker,
  options: { title: $t({ defaultMessage: '选择商品' }) },
});
