import { useState } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { SwipeRow } from '#/components/list/SwipeRow';
import { VirtualList } from '#/components/list/VirtualList';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { Page } from '#/components/page/Page';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { whitespace } from '#/components/theme/themeTokens';
import { createDocument, useDocumentState } from '#/documents/documentStore';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useStorehouses } from '#/documents/useStorehouses';
import { readStorehouses } from '#/services/branch/branches';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { editProcessing, pickProcessedGoods } from '#/trade/production/order/openProcessing';
import type { ProcessingGoods } from '#/trade/production/order/processingOrder';
import { batchKind, productionBatchSlice, withoutMaterials } from '#/trade/production/order/productionBatch';

/** The storehouses in use, by their codes. */
const atBranch = {
  name: 'storehouses by code',
  read: async (branchNum: number) =>
    (await readStorehouses(branchNum)).sort((a, b) => (a.storehouseCode ?? '').localeCompare(b.storehouseCode ?? '')),
};

/** Records goods that are produced now, with the materials of each. */
function NewProcessing() {
  const branchNum = useSession(({ user }) => user.branchNum);
  const source = useStorehouses(branchNum, undefined, undefined, atBranch);
  const storehouseNum = source.chosen?.storehouseNum;
  const [chosenTarget, setTarget] = useState<number>();
  const targetNum = chosenTarget ?? source.picker.data[0]?.value;
  const [batch] = useState(() => createDocument(productionBatchSlice, 'new', productionBatchSlice.initialState));
  const goods = useDocumentState(batch, ({ order }) => order.goods);
  const setGoods = (changed: ProcessingGoods[]) => batch.set({ order: { ...batch.get().order, goods: changed } });

  const submit = useDocumentSubmit(
    batchKind({ storehouse_num: storehouseNum, in_storehouse_num: targetNum }),
    batch,
    ({ clear }) => {
      clear();
      navigate('wms/production-process/orders');
      // The list may fail to renew itself.
      Toast.success($t({ defaultMessage: '提交成功' }));
    },
  );
  useKeepChanges(goods.length > 0, () => batch.get().order.goods.length > 0);

  const changeSource = async (chosen: number) => {
    if (chosen === storehouseNum) return;
    const hasMaterials = goods.some(({ processing_order_details }) => processing_order_details);
    if (hasMaterials && !(await confirm($t({ defaultMessage: '更换仓库将清空已录入的原料明细，是否继续？' })))) return;
    if (hasMaterials) setGoods(withoutMaterials(batch.get().order.goods));
    source.picker.onChange(chosen);
  };
  const edit = async (pressed: ProcessingGoods) => {
    if (!storehouseNum) return Modal.error($t({ defaultMessage: '请先选择仓库' }));
    const edited = await editProcessing(pressed, storehouseNum);
    if (edited) setGoods(batch.get().order.goods.map((each) => (each.item_num === edited.item_num ? edited : each)));
  };
  const add = async () => {
    const ticked = await pickProcessedGoods(goods);
    if (ticked) setGoods(ticked);
  };

  return (
    <Page>
      <List>
        <SelectStorehouses
          title={$t({ defaultMessage: '仓库' })}
          required
          {...source.picker}
          onChange={(chosen) => void changeSource(chosen)}
        />
        <SelectStorehouses
          title={$t({ defaultMessage: '入仓仓库' })}
          required
          {...source.picker}
          value={targetNum}
          onChange={setTarget}
        />
      </List>
      <VirtualList
        contentContainerStyle={{ paddingTop: whitespace }}
        data={goods}
        keyExtractor={({ item_num }) => String(item_num)}
        renderItem={({ item }) => (
          <SwipeRow onRemove={() => setGoods(goods.filter((each) => each !== item))}>
            <ListItem
              title={item.item_name}
              extra={item.processing_order_qty ?? 0}
              arrow
              onPress={() => void edit(item)}
            />
          </SwipeRow>
        )}
      />
      <ActionFooter
        left={null}
        actions={[
          { text: $t({ defaultMessage: '新增加工商品' }), type: 'warning', onPress: () => void add() },
          { text: $t({ defaultMessage: '提交' }), type: 'primary', onPress: () => void submit({ audit: true }) },
        ]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'wms/production-process/add',
  component: NewProcessing,
  options: { title: $t({ defaultMessage: '新增' }) },
});
