import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useEdited } from '#/components/form/useEdited';
import { useRequest } from '#/components/hooks/useRequest';
import { choose } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { Page } from '#/components/page/Page';
import { confirmGoods } from '#/documents/askAboutGoods';
import { draftOf } from '#/documents/documentStore';
import { isNoteColumn, NoteTable, type TableColumn, tableColumns } from '#/screens/vio/purchase-receive/NoteTable';
import { lineMoney } from '#/services/documents/lineMoney';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { isSupermarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { linesOfNote, type NoteColumn, type RecognisedRow, recognisedGoods } from '#/trade/purchase/receipt/photoLines';
import { purchaseReceiveSlice } from '#/trade/purchase/receipt/receipt';
import { receiptScope } from '#/trade/purchase/receipt/receiptGoods';
import type { ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';
import { searchGoodsToReceive } from '#/trade/purchase/receipt/receiveService';

export interface Params {
  goodsList: RecognisedRow[];
}

const EVERYTHING: TableColumn[] = ['itemBarcode', 'itemName', 'itemQty', 'itemUnit', 'itemPrice'];

/** Asks which columns to use. Undefined if the user closes the dialog. */
async function askColumns(mapped: readonly TableColumn[], pressed: TableColumn): Promise<TableColumn[] | undefined> {
  const others = mapped.filter((column) => column !== pressed);
  return choose<TableColumn[]>($t({ defaultMessage: '选择所需字段进行映射' }), [
    { label: $t({ defaultMessage: '选取所有字段' }), value: EVERYTHING },
    { label: $t({ defaultMessage: '选取对应字段' }), value: [...others, pressed] },
    { label: $t({ defaultMessage: '取消所有字段' }), value: [] },
    { label: $t({ defaultMessage: '取消当前字段' }), value: others },
  ]);
}

const isNumeric = (column: NoteColumn): column is 'itemQty' | 'itemPrice' =>
  column === 'itemQty' || column === 'itemPrice';

/** Returns the row with the typed text in one of its cells, or undefined for an invalid number. */
function withCell(row: RecognisedRow, column: NoteColumn, text: string): RecognisedRow | undefined {
  if (!isNumeric(column)) return { ...row, [column]: text };
  if (!/^\d+(\.\d+)?$/.test(text)) return undefined;
  const changed = { ...row, [column]: Number(text) };
  return { ...changed, itemMoney: lineMoney(changed) };
}

/** The largest number of goods with the same name. */
const MOST_ALIKE = 10;

/** Returns the goods that the rows name. */
function findGoods(rows: readonly RecognisedRow[], columns: readonly NoteColumn[]): Promise<ReceivedGoods[]> {
  const named = (row: RecognisedRow, column: 'itemBarcode' | 'itemName') =>
    columns.includes(column) ? row[column] : '';
  const query = {
    ...receiptScope(draftOf(purchaseReceiveSlice).get().order),
    queryGradeItem: isSupermarket(),
    itemFinds: rows.map((row) => ({ itemBarcode: named(row, 'itemBarcode'), itemName: named(row, 'itemName') })),
  };
  return searchGoodsToReceive('', 1, rows.length * MOST_ALIKE, query, 'itemBars');
}

/** Corrects a recognised delivery note, finds its goods and adds them to the receipt. */
function NoteEditor({ route }: ScreenProps<Params>) {
  const { goodsList } = route.params;
  const [rows, setRows, letGo] = useEdited(goodsList);
  const [mapped, setMapped] = useState<TableColumn[]>([]);
  const columns = mapped.filter(isNoteColumn);
  const checked = rows.filter((row) => row.checked);

  const changeRow = (index: number, row: RecognisedRow) =>
    setRows((all) => all.map((each, i) => (i === index ? row : each)));
  const editCell = (index: number, column: NoteColumn) => {
    const { label } = tableColumns().find(({ key }) => key === column)!;
    const edit = (text: string) => {
      if (!text) return;
      const changed = withCell(rows[index]!, column, text);
      if (changed) changeRow(index, changed);
      else Toast.info($t({ defaultMessage: '请输入数字' }), 1);
    };
    Modal.prompt(label, edit, {
      defaultValue: String(rows[index]![column] ?? ''),
      keyboardType: isNumeric(column) ? 'numeric' : 'default',
      maxLength: 50,
    });
  };
  const chooseColumns = async (pressed: TableColumn) => {
    const changed = await askColumns(mapped, pressed);
    if (changed) setMapped(changed);
  };

  /** Adds all checked rows or none. Rows without goods can be removed from the table. */
  const takeOver = async (found: ReceivedGoods[]) => {
    const matched = checked.map((row) => ({ row, goods: recognisedGoods(row, found, columns) }));
    const unknown = matched.flatMap(({ row, goods }) => (goods ? [] : row));
    if (unknown.length) {
      const names = unknown.map((row) => `${rows.indexOf(row) + 1}|${row.itemBarcode}|${row.itemName}`);
      const dropsThem = await confirmGoods($t({ defaultMessage: '如下商品未能成功匹配' }), names);
      if (dropsThem) setRows((all) => all.filter((row) => !unknown.includes(row)));
      return;
    }
    const known = matched.flatMap(({ row, goods }) => (goods ? { row, goods } : []));
    const lines = linesOfNote(known, columns, getSession().setting.enableAssistUnit);
    const receipt = draftOf(purchaseReceiveSlice);
    receipt.dispatch(purchaseReceiveSlice.actions.setOrderItems(lines));
    letGo();
    Toast.success($t({ defaultMessage: '商品录入成功' }), 1);
    navigate('vio/purchase-receive/without-order');
  };
  const { run: find } = useRequest(findGoods, { onSuccess: (found) => void takeOver(found) });
  const next = () => {
    if (!columns.includes('itemBarcode') && !columns.includes('itemName')) {
      return Modal.error($t({ defaultMessage: '请选取商品条码/名称' }));
    }
    if (!checked.length) return Modal.error($t({ defaultMessage: '未匹配到商品' }));
    void find(checked, columns);
  };

  return (
    <Page>
      <NoteTable
        rows={rows}
        mapped={mapped}
        onHeader={(column) => void chooseColumns(column)}
        onCell={editCell}
        onCheck={(index, isChecked) => changeRow(index, { ...rows[index]!, checked: isChecked })}
        onCheckAll={(isChecked) => setRows((all) => all.map((row) => ({ ...row, checked: isChecked })))}
      />
      <ConfirmFooter onPress={next}>{$t({ defaultMessage: '下一步' })}</ConfirmFooter>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/purchase-receive/ocr-edit',
  component: NoteEditor,
  options: { title: $t({ defaultMessage: '编辑单据' }) },
});
