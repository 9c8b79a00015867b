import dayjs from 'dayjs';
import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useLoad } from '#/components/hooks/useLoad';
import { Form } from '#/components/input/Form';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { type BranchName, pickOwnBranch } from '#/components/picker/pickers';
import { createRecord } from '#/documents/documentStore';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { carryKind, type EditedCarry } from '#/trade/stock/carry/carryKind';
import { carryDay, carryProblem, neverCarried } from '#/trade/stock/carry/stockCarry';
import { getStockCarryLastdate, type StockCarryOrder } from '#/trade/stock/carry/stockCarryService';

export interface Params {
  /** The changed document; absent for a new one. */
  order?: StockCarryOrder;
}

const yesterday = () => dayjs().subtract(1, 'day').format('YYYY-MM-DD');

function StockCarryForm({ route }: ScreenProps<Params>) {
  const order = route.params?.order;
  const user = useSession((state) => state.user);
  const [branch, setBranch] = useState<BranchName | undefined>(
    () => order ?? user.branchs.find(({ branchNum }) => branchNum === user.branchNum) ?? user.branchs[0],
  );
  const [date, setDate] = useState(yesterday);

  const { data: lastDate, reload } = useLoad(
    async () => {
      if (!branch) return undefined;
      const found = await getStockCarryLastdate({ branchNum: branch.branchNum });
      if (!found) throw new Error(neverCarried(branch.branchName));
      return found;
    },
    [branch],
    { onError: tellFailure },
  );
  const [edited] = useState(() => createRecord({ order } as EditedCarry));
  const save = useDocumentSubmit(carryKind, edited, ({ reply, clear }) => {
    // The form stays open below the new document, and its next save makes another one.
    clear();
    if (reply) navigate('vio/inventory-business/detail', { order: reply });
  });
  const checkAndSave = () => {
    if (!branch) return;
    // Without an answer the branch may still have been carried before.
    if (!lastDate) return void reload();
    const problem = carryProblem(date, lastDate, branch.branchName);
    if (problem) return Modal.error(problem);
    edited.set({
      ...edited.get(),
      order: {
        ...edited.get().order,
        branchNum: branch.branchNum,
        stockCarryCreator: user.userName,
        stockCarryDate: `${date} 00:00:00`,
      },
    });
    void save({ audit: false });
  };

  const mayChoose = user.branchs.length > 1 || user.branchRdc;
  const branchTitle = $t({ defaultMessage: '结转门店' });
  return (
    <Form>
      <List>
        <DatePickerItem
          title={$t({ defaultMessage: '结转日期' })}
          mode="date"
          maxDate="today"
          value={date}
          onChange={setDate}
        />
        <ListItem title={$t({ defaultMessage: '最近结转日期' })} extra={carryDay(lastDate)} />
        {mayChoose ? (
          <PickItem
            title={branchTitle}
            extra={branch?.branchName}
            pick={() => pickOwnBranch({ value: branch })}
            onChange={setBranch}
          />
        ) : (
          <ListItem title={branchTitle} extra={branch?.branchName} />
        )}
      </List>
      <ConfirmFooter disabled={!branch} onPress={checkAndSave} />
    </Form>
  );
}

/** A new document is edited in the form that has saved it. */
const AnyStockCarryForm = (props: ScreenProps<Params>) => (
  <StockCarryForm key={props.route.params?.order?.stockCarryId} {...props} />
);

export const StackScreen = defineScreen<Params>({
  name: 'vio/inventory-business/add',
  component: AnyStockCarryForm,
  options: ({ route }) => ({
    title: route.params?.order ? $t({ defaultMessage: '编辑' }) : $t({ defaultMessage: '新增成本结转' }),
  }),
});
