import { useRef, useState } from 'react';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { useDayFollowed, useToday } from '#/components/hooks/useToday';
import { List } from '#/components/list/List';
import type { ListViewRef } from '#/components/list/ListView';
import { scanByCamera } from '#/components/media/CameraScanner';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { ownBranchOption } from '#/components/picker/optionPickers';
import { PickerRow } from '#/components/picker/PickerItem';
import { usePicker } from '#/components/picker/usePicker';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { ShelfLifeCard } from '#/screens/vio/inventory-warranty/ShelfLifeCard';
import {
  findExpirations,
  type HandledDay,
  type ShelfLifeFilter,
  shelfLifeFields,
  usualShelfLifeFilter,
} from '#/screens/vio/inventory-warranty/shelfLifeFilter';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may, useMay } from '#/services/rights/may';
import { hasFeature } from '#/services/session/features';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  handleExpirations,
  handleExpirationsBack,
  type ItemExpirationGroup,
  type ItemExpirationRecord,
  SHELF_LIFE_EDIT,
  updateExpirationMemo,
} from '#/trade/stock/shelfLife/itemExpirationService';
import { handleQuestion } from '#/trade/stock/shelfLife/shelfLife';

async function mayHandle({ itemName, details }: ItemExpirationGroup, isDone: boolean): Promise<boolean> {
  if (isDone) return confirm($t({ defaultMessage: '是否移到待处理' }), { title: itemName });
  const question = handleQuestion(details);
  if (!question) return true;
  const { date, hasMore } = question;
  const text = date
    ? $t({ defaultMessage: '是否处理 {date}{more}' }, { date, more: hasMore ? '...' : '' })
    : $t({ defaultMessage: '是否处理' });
  return confirm(text, { title: itemName });
}

function ShelfLife({ navigation }: ScreenProps) {
  const { branchNum, branchs } = useSession((state) => state.user);
  const list = useRef<ListViewRef<ItemExpirationGroup>>(null);
  const today = useToday();
  const [date, setDate] = useDayFollowed(today);
  const [branch, setBranch] = useState<HandledDay['branch']>();
  const [question, setQuestion] = useState<{ tab: string; filter: ShelfLifeFilter }>({
    tab: 'filtered',
    filter: usualShelfLifeFilter,
  });
  /**
   * Goods that were handled since the list was read. They stay in the list, so that the next ones don't slide under the
   * finger.
   */
  const [moved, setMoved] = useState<ReadonlySet<number>>(new Set());
  /** The user's changes by the number of the record. */
  const [stock, setStock] = useState<ReadonlyMap<number, boolean>>(new Map());

  /** The latest query. Answers to earlier ones don't set `question`, which decides the branch and kind of a step. */
  const newest = useRef<object>(undefined);
  const fetch = async (query: DocumentQuery<ShelfLifeFilter>) => {
    if (query.page === 1) newest.current = query;
    const found = await findExpirations(query, { branch, date });
    if (newest.current === query) {
      setQuestion(query);
      setMoved(new Set());
    }
    return found;
  };
  const switched = (goods: ItemExpirationGroup): ItemExpirationGroup => ({
    ...goods,
    details: goods.details.map((record) => ({
      ...record,
      itemHasInventory: stock.get(record.itemExpirationId) ?? record.itemHasInventory,
    })),
  });

  const isDone = question.tab === 'day' || question.filter.status === 1;
  /** Records don't name their branch, so they can only be handled if the list shows a single one. */
  const onlyBranch = branchs.length === 1 ? branchs[0]!.branchNum : undefined;
  const branchOfList =
    question.tab === 'day' ? (branch?.value ?? onlyBranch) : (question.filter.branch?.value ?? branchNum);
  const { run: handle } = useRequest(async ({ itemNum, details }: ItemExpirationGroup, ofBranch: number) => {
    await (isDone ? handleExpirationsBack : handleExpirations)({
      branchNum: ofBranch,
      itemNum,
      details: details.map(({ itemExpirationId, itemHasInventory }) => ({ itemExpirationId, itemHasInventory })),
    });
    setMoved((now) => new Set(now).add(itemNum));
  });
  const askAndHandle = async (goods: ItemExpirationGroup) => {
    if (branchOfList === undefined) Modal.error($t({ defaultMessage: '请先选择门店' }));
    else if (await mayHandle(goods, isDone)) void handle(goods, branchOfList);
  };
  const { run: saveMemo } = useRequest(updateExpirationMemo, {
    onSuccess: () => {
      Toast.success($t({ defaultMessage: '备注保存成功' }));
      void list.current?.renew();
    },
  });
  const askMemo = ({ itemExpirationId, memo = '' }: ItemExpirationRecord) =>
    Modal.prompt($t({ defaultMessage: '备注' }), (text) => void saveMemo({ itemExpirationId, memo: text }), {
      defaultValue: memo,
      placeholder: $t({ defaultMessage: '请输入备注' }),
      maxLength: 120,
    });
  const chooseBranch = usePicker(ownBranchOption, setBranch);

  return (
    <DocumentList<ItemExpirationGroup, ShelfLifeFilter>
      ref={list}
      navigation={navigation}
      search={{
        placeholder: $t({ defaultMessage: '输入商品名称、代码、条码查询' }),
        onScan: (code, search) => search(code),
        scansAbove: true,
      }}
      filter={{ defaultValue: usualShelfLifeFilter, data: shelfLifeFields() }}
      filterTab="filtered"
      tabs={[
        { key: 'filtered', title: $t({ defaultMessage: '商品保质期' }) },
        { key: 'day', title: $t({ defaultMessage: '当日已处理' }) },
      ]}
      bar={
        question.tab === 'day' && (
          <List>
            <PickerRow
              title={$t({ defaultMessage: '门店' })}
              extra={branch?.label ?? $t({ defaultMessage: '全部' })}
              onPress={() => chooseBranch(branch)}
            />
            <DatePickerItem
              title={$t({ defaultMessage: '处理日期' })}
              mode="date"
              maxDate={today}
              value={date}
              onChange={setDate}
            />
          </List>
        )
      }
      inputs={[branch, date]}
      fetch={fetch}
      keyExtractor={({ itemNum }) => String(itemNum)}
      renderItem={(row) => {
        const goods = isDone ? row : switched(row);
        return (
          <ShelfLifeCard
            // The days that are left change with the day.
            key={today}
            goods={goods}
            lead={question.filter.key ? goods[question.filter.key] : undefined}
            isDone={isDone}
            isMoved={moved.has(goods.itemNum)}
            mayEdit={may(SHELF_LIFE_EDIT)}
            countsToPushSale={hasFeature('pushSaleDays')}
            onStock={({ itemExpirationId }, left) => setStock(new Map(stock).set(itemExpirationId, left))}
            onMemo={hasFeature('warrantyMemo') ? askMemo : undefined}
            onAdd={() => navigate('vio/inventory-warranty/preselect', { item: goods })}
            onHandle={() => void askAndHandle(goods)}
          />
        );
      }}
    />
  );
}

function Operators() {
  const mayEdit = useMay(SHELF_LIFE_EDIT);
  const actions = [
    { title: $t({ defaultMessage: '扫一扫' }), onPress: () => void scanByCamera() },
    { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
    ...(mayEdit
      ? [{ title: $t({ defaultMessage: '新增' }), onPress: () => navigate('vio/inventory-warranty/preselect') }]
      : []),
  ];
  return <HeaderOperators actions={actions} />;
}

export const StackScreen = defineScreen({
  name: 'vio/inventory-warranty/list',
  component: ShelfLife,
  options: { title: $t({ defaultMessage: '保质期管理' }), headerRight: () => <Operators /> },
});
