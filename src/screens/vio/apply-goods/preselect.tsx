import { useRequest } from '#/components/hooks/useRequest';
import { pickFrom } from '#/components/picker/pickFrom';
import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { ApplicationStart } from '#/trade/goods/ApplicationStart';
import { newGoodsApplication } from '#/trade/goods/application/newApplication';

const pickSimilar = async (name: string) => (await pickFrom<[GoodsInfoItem]>('vio/apply-goods/search', { name }))?.[0];

function NewApplication({ navigation }: ScreenProps) {
  const { run: begin } = useRequest(
    (name: string, similar?: GoodsInfoItem) => newGoodsApplication(name, similar, getSession().user),
    { onSuccess: (order) => navigation.navigate('vio/apply-goods/edit', { order }) },
  );
  return (
    <ApplicationStart
      pickSimilar={pickSimilar}
      nameOf={({ itemName }) => itemName}
      onStart={(name, similar) => void begin(name, similar)}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/apply-goods/preselect',
  component: NewApplication,
  options: { title: $t({ defaultMessage: '新品申请' }) },
});
