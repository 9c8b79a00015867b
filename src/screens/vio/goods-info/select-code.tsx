import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { FormFields } from '#/components/form/FormFields';
import type { FormGroup } from '#/components/form/formRows';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { SwitchItem } from '#/components/input/SwitchItem';
import { SwipeRow } from '#/components/list/SwipeRow';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { nextDetailNum } from '#/services/documents/lineNumber';
import type { GoodsBar } from '#/services/goods/goodsInfo';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { AddFooter } from '#/trade/goods/AddFooter';
import { goodsBarUnits } from '#/trade/goods/goodsUnits';
import { goodsBarProblem } from '#/trade/goods/record/goodsChecks';
import type { GoodsDraft } from '#/trade/goods/record/goodsDraft';
import { barcodeWarning, confirmDespite } from '#/trade/goods/takenBarcode';

export interface Params {
  item: GoodsDraft;
  onChange?: (item: GoodsDraft) => void;
}

/** An entry with a key, as empty entries are otherwise equal. */
interface Entry extends GoodsBar {
  key: number;
}

/** Returns the rows of a barcode. If barcodes have units, the unit sets the rate. */
const rowsOf = (haveUnits: boolean, units: ReturnType<typeof goodsBarUnits>): FormGroup<Entry>['rows'] => [
  {
    type: 'text',
    title: $t({ defaultMessage: '条码' }),
    field: 'itemBarCode',
    placeholder: $t({ defaultMessage: '输入条码' }),
    maxLength: 50,
    scan: true,
  },
  haveUnits && {
    type: 'options',
    title: $t({ defaultMessage: '单位' }),
    field: 'itemBarUnit',
    options: units.map(({ unit }) => ({ label: unit, value: unit })),
    follow: (_, chosen) => ({
      itemBarUnit: String(chosen),
      itemBarRate: units.find(({ unit }) => unit === chosen)?.rate,
    }),
  },
  {
    type: 'number',
    title: $t({ defaultMessage: '换算率' }),
    field: 'itemBarRate',
    precision: haveUnits ? undefined : 2,
    locked: haveUnits,
  },
];

const barsIn = ({ itemBars = [], itemEnableBarRate }: GoodsDraft) => ({
  entries: itemBars.map((bar): Entry => ({ ...bar, key: nextDetailNum() })),
  haveUnits: !!itemEnableBarRate,
});
const barsOf = (entries: readonly Entry[]): GoodsBar[] => entries.map(({ key: _, ...bar }) => bar);

/** Edits the further barcodes of a product. */
function Barcodes({ navigation, route }: ScreenProps<Params>) {
  const { item, onChange } = route.params;
  const { itemNum, itemBarcode, itemUnit } = item;
  const inBaseUnit = { itemBarUnit: itemUnit, itemBarRate: 1 };
  const [{ entries, haveUnits }, setBars, handBack] = useWorkingCopy(navigation, {
    value: barsIn(item),
    onChange: (edited) =>
      onChange?.({ ...item, itemBars: barsOf(edited.entries), itemEnableBarRate: edited.haveUnits }),
  });
  const setEntries = (update: (held: Entry[]) => Entry[]) =>
    setBars((held) => ({ ...held, entries: update(held.entries) }));

  const switchUnits = (isOn: boolean) => {
    setBars((held) => ({ ...held, haveUnits: isOn }));
    if (isOn) setEntries((held) => held.map((entry) => ({ ...entry, ...inBaseUnit })));
  };
  const add = () => setEntries((held) => [...held, { ...inBaseUnit, itemBarCode: '', key: nextDetailNum() }]);
  const remove = async (key: number) => {
    const isSure = await confirm('', { title: $t({ defaultMessage: '删除条码' }) });
    if (isSure) setEntries((held) => held.filter((entry) => entry.key !== key));
  };

  const itemBars = barsOf(entries);
  const { run: check } = useRequest(
    () => barcodeWarning({ itemNum, itemBarcode: itemBars.map(({ itemBarCode }) => itemBarCode).join(',') }),
    {
      onSuccess: async (warning) => {
        if (!warning || (await confirmDespite(warning))) handBack();
      },
    },
  );
  const submit = () => {
    const problem = goodsBarProblem(itemBars, itemBarcode, haveUnits);
    if (problem) Modal.error(problem);
    else void check();
  };

  const rows = rowsOf(haveUnits, goodsBarUnits(item));
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <SwitchItem title={$t({ defaultMessage: '启用条码换算率' })} value={haveUnits} onValueChange={switchUnits} />
        {entries.map((entry) => (
          <View key={entry.key} style={styles.entry}>
            <SwipeRow onRemove={() => void remove(entry.key)}>
              <FormFields
                draft={entry}
                onChange={(update) =>
                  setEntries((held) => held.map((each) => (each.key === entry.key ? update(each) : each)))
                }
                groups={[{ rows }]}
              />
              <View style={styles.remove}>
                <Button size="xs" type="ghost" onPress={() => void remove(entry.key)}>
                  {$t({ defaultMessage: '删除' })}
                </Button>
              </View>
            </SwipeRow>
          </View>
        ))}
      </ScrollView>
      <AddFooter onAdd={add} onConfirm={submit} />
    </Form>
  );
}

const styles = StyleSheet.create({
  entry: { marginTop: whitespace },
  remove: {
    flexDirection: 'row',
    justifyContent: 'flex-end',
    backgroundColor: '#fff',
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace,
  },
});

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/select-code',
  component: Barcodes,
  options: { title: $t({ defaultMessage: '一品多码' }) },
});
