import { useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { InputItem } from '#/components/input/InputItem';
import { PickItem } from '#/components/picker/PickItem';
import { pickFrom } from '#/components/picker/pickFrom';
import { isAllowed } from '#/components/session/isAllowed';
import { HeaderForm } from '#/documents/HeaderForm';
import { APPLY_EDIT } from '#/screens/vio/apply-goods/useApplication';
import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { newApplication } from '#/trade/goods/newApplication';

const pickSimilar = async (name: string) => (await pickFrom<[GoodsInfoItem]>('vio/apply-goods/search', { name }))?.[0];

/** Where an application begins: with a name, and goods that are like the wanted ones. */
function NewApplication({ navigation }: ScreenProps) {
  const [name, setName] = useState('');
  const [similar, setSimilar] = useState<GoodsInfoItem>();
  const { run: begin } = useRequest(() => newApplication(name.trim(), similar, getSession().user), {
    onSuccess: (order) => navigation.navigate('vio/apply-goods/edit', { order }),
  });
  return (
    <HeaderForm
      isComplete
      action={$t({ defaultMessage: '编辑申请新品档案' })}
      onStart={() => isAllowed(APPLY_EDIT) && void begin()}
    >
      <InputItem
        title={$t({ defaultMessage: '商品名称' })}
        placeholder={$t({ defaultMessage: '输入商品名称' })}
        value={name}
        maxLength={50}
        onChangeText={setName}
      />
      <PickItem
        title={$t({ defaultMessage: '相似商品' })}
        extra={similar?.itemName}
        pick={() => pickSimilar(name)}
        onChange={setSimilar}
      />
    </HeaderForm>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/apply-goods/preselect',
  component: NewApplication,
  options: { title: $t({ defaultMessage: '新品申请' }) },
});
