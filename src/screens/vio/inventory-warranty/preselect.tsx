import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { List } from '#/components/list/List';
import { confirm } from '#/components/overlay/ask';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { PickerRow } from '#/components/picker/PickerItem';
import { showResult } from '#/documents/resultPage';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type ExpirationGoods, saveItemExpiration } from '#/trade/stock/shelfLife/itemExpirationService';

type Chosen = Pick<ExpirationGoods, 'itemNum' | 'itemName'>;

export interface Params {
  item?: Chosen;
}

/** Records a production date of a product. */
function NewShelfLife({ route }: ScreenProps<Params>) {
  const [goods, setGoods] = useState(route.params?.item);
  const [itemProducingDate, setDate] = useState<string>();

  const { run } = useRequest(saveItemExpiration, {
    onSuccess: () =>
      showResult({
        title: $t({ defaultMessage: '保存成功' }),
        again: { route: 'vio/inventory-warranty/list' },
      }),
  });
  const askAndSave = async () => {
    if (!goods || !itemProducingDate) return;
    const question = $t({ defaultMessage: '保存后将生成一条生产日期记录，是否确定保存？' });
    if (!(await confirm(question, { title: $t({ defaultMessage: '保存' }) }))) return;
    const { branchNum } = getSession().user;
    void run({ branchNum, itemNum: goods.itemNum, itemProducingDate: `${itemProducingDate} 23:59:59` });
  };

  return (
    <Form>
      <List>
        <PickerRow
          title={$t({ defaultMessage: '商品' })}
          extra={goods?.itemName}
          onPress={() => navigate('vio/inventory-warranty/search', { onChange: setGoods })}
        />
        <DatePickerItem
          title={$t({ defaultMessage: '生产日期' })}
          mode="date"
          maxDate="today"
          value={itemProducingDate}
          onChange={setDate}
        />
      </List>
      <ConfirmFooter disabled={!goods || !itemProducingDate} onPress={() => void askAndSave()}>
        {$t({ defaultMessage: '保存' })}
      </ConfirmFooter>
    </Form>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/inventory-warranty/preselect',
  component: NewShelfLife,
  options: { title: $t({ defaultMessage: '保质期管理' }) },
});
