import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { InputItem } from '#/components/input/InputItem';
import { PickItem } from '#/components/picker/PickItem';
import { pickParentCategory } from '#/components/picker/pickers';
import { saveCategory } from '#/services/goods/goodsService';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { hasIllegalChars } from '#/trade/goods/illegalChars';

function NewCategory({ navigation, route }: ScreenProps) {
  const [categoryCode, setCode] = useState('');
  const [categoryName, setName] = useState('');
  const [parent, setParent] = useState<Option>();

  const { run: save } = useRequest(
    async () => {
      if (hasIllegalChars(categoryCode)) throw new Error($t({ defaultMessage: '类别代码包含非法字符' }));
      await saveCategory({ categoryCode, categoryName, parentCategoryCode: parent?.value });
    },
    { onSuccess: () => closeScreen(navigation, route) },
  );

  return (
    <Form>
      <InputItem
        title={$t({ defaultMessage: '类别代码' })}
        placeholder={$t({ defaultMessage: '输入代码' })}
        maxLength={20}
        value={categoryCode}
        onChangeText={(text) => setCode(text.replace(/\s/g, ''))}
      />
      <InputItem
        title={$t({ defaultMessage: '类别名称' })}
        placeholder={$t({ defaultMessage: '输入名称' })}
        maxLength={50}
        value={categoryName}
        onChangeText={setName}
      />
      <PickItem
        title={$t({ defaultMessage: '父类' })}
        extra={parent?.label}
        pick={() => pickParentCategory({ value: parent?.value })}
        onChange={setParent}
      />
      <ConfirmFooter disabled={!categoryCode || !categoryName} onPress={() => void save()} />
    </Form>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/goods-info/category',
  component: NewCategory,
  options: { title: $t({ defaultMessage: '新增类别' }) },
});
