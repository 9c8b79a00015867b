import { type ComponentProps, useMemo, useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { SwipeRow } from '#/components/list/SwipeRow';
import { VirtualList } from '#/components/list/VirtualList';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Page } from '#/components/page/Page';
import { useWaitToast } from '#/components/picker/useOffer';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { MaterialDialog } from '#/screens/wms/production-process/MaterialDialog';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { round } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  addedLine,
  billLine,
  isLotItemVio,
  linesFor,
  type MaterialGoods,
  missingInLines,
  type ProcessingMaterialLine,
} from '#/trade/production/order/materials';
import { pickMaterial } from '#/trade/production/order/openProcessing';
import type { ProcessingGoods } from '#/trade/production/order/processingOrder';
import {
  getMaterialItems,
  positemparamRead,
  processingorderListinventoryln,
} from '#/trade/production/order/productionProcessService';
import { mapItemWithId } from '#/trade/warehouse/warehouse';

export interface Params {
  goods: ProcessingGoods;
  /** The storehouse of the materials. */
  storehouseNum: number;
  onChange: (goods: ProcessingGoods) => void;
}

const newId = (): string => mapItemWithId({})._id;
/** Shows the materials of one product. */
function ProcessingLines({ navigation, route }: ScreenProps<Params>) {
  const { goods: given, storehouseNum, onChange } = route.params;
  const user = useSession((state) => state.user);
  const rules = useLoad(positemparamRead, [], { onError: tellFailure });
  const { data: bill, isLoading } = useLoad(
    async () => (given.processing_order_details ? [] : getMaterialItems(given.item_num, storehouseNum)),
    [given, storehouseNum],
    { onError: tellFailure },
  );
  useWaitToast(isLoading);
  const billLines = useMemo(() => bill?.map((material) => billLine(material, newId())) ?? [], [bill]);

  const needsLot = (line: ProcessingMaterialLine) => isLotItemVio(line, user);
  // The bill may be read after the quantity was typed.
  const linesOf = ({ processing_order_details: own, processing_order_qty }: ProcessingGoods) =>
    own ?? linesFor(billLines, processing_order_qty ?? 0);
  const [goods, setGoods, handBack] = useWorkingCopy(navigation, {
    value: given,
    onChange: (edited) => onChange({ ...edited, processing_order_details: linesOf(edited) }),
    check: (edited) => missingInLines({ ...edited, processing_order_details: linesOf(edited) }, needsLot),
  });
  const lines = linesOf(goods);
  const setLines = (processing_order_details: ProcessingMaterialLine[]) =>
    setGoods((before) => ({ ...before, processing_order_details }));
  const made = goods.processing_order_qty ?? 0;

  const [open, setOpen] = useState<Pick<ComponentProps<typeof MaterialDialog>, 'line' | 'lots' | 'lotsHaveRates'>>();
  const { run: openLine } = useRequest(
    async (line: ProcessingMaterialLine) => {
      if (!needsLot(line)) return { line, lots: [], lotsHaveRates: false };
      const lots = await processingorderListinventoryln(line.item_material_num, storehouseNum);
      const known = rules.data ?? (await positemparamRead());
      return { line, lots, lotsHaveRates: known?.enable_inventory_ln_detail_rate };
    },
    { onSuccess: setOpen },
  );

  const { run: addLine } = useRequest(async (material: MaterialGoods) => {
    const inBill = await getMaterialItems(given.item_num, storehouseNum).catch((error: unknown) => {
      tellFailure(error);
      return [];
    });
    setLines([...lines, addedLine(material, newId(), inBill, made, lines)]);
  });
  const addMaterial = async () => {
    const material = await pickMaterial();
    if (!material) return;
    const isThere = lines.some(({ item_material_num }) => item_material_num === material.item_num);
    if (isThere && !isLotItemVio(material, user))
      return Modal.error($t({ defaultMessage: '商品[{name}]已存在' }, { name: material.item_name }));
    void addLine(material);
  };
  useHeaderActions(navigation, [{ title: $t({ defaultMessage: '添加商品' }), onPress: () => void addMaterial() }]);

  return (
    <Page>
      <List>
        <ListItem title={$t({ defaultMessage: '商品名称' })} extra={goods.item_name} />
        <NumberInputItem
          title={$t({ defaultMessage: '加工量' })}
          precision={4}
          enableNegative={false}
          selectTextOnFocus
          nullable
          value={goods.processing_order_qty}
          onChangeText={(quantity: number | null) =>
            setGoods(({ processing_order_details: own, ...before }) => ({
              ...before,
              processing_order_qty: quantity ?? undefined,
              ...(own && { processing_order_details: linesFor(own, quantity ?? 0) }),
            }))
          }
        />
      </List>
      <VirtualList
        contentContainerStyle={{ paddingTop: whitespace }}
        data={lines}
        keyExtractor={({ _id }) => _id}
        renderItem={({ item }) => (
          <SwipeRow onRemove={() => setLines(lines.filter(({ _id }) => _id !== item._id))}>
            <ListItem
              extra={`${round(item.processing_order_qty ?? 0, 4)}${item.item_use_unit || '-'}`}
              arrow
              onPress={() => void openLine(item)}
            >
              <Text size="h3" color="dark">
                {item.item_name}
              </Text>
              {needsLot(item) && (
                <Text size="h4" color={item.inventory_ln_detail_lot_number ? 'grey' : 'error'}>
                  {item.inventory_ln_detail_lot_number || $t({ defaultMessage: '请选择批次' })}
                </Text>
              )}
            </ListItem>
          </SwipeRow>
        )}
      />
      <ConfirmFooter onPress={handBack}>{$t({ defaultMessage: '保存并审核' })}</ConfirmFooter>
      {open && (
        <MaterialDialog
          {...open}
          others={lines.filter(({ _id }) => _id !== open.line._id)}
          needsLot={needsLot(open.line)}
          onConfirm={(edited) => setLines(lines.map((each) => (each._id === edited._id ? edited : each)))}
          onClosed={() => setOpen(undefined)}
        />
      )}
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'wms/production-process/order',
  component: ProcessingLines,
  options: { title: $t({ defaultMessage: '新增' }) },
});
