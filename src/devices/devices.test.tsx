import { NavigationContext } from '@react-navigation/native';
import type { Store } from '@reduxjs/toolkit';
import { render, renderHook, screen, waitFor } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { SelectBluetooth } from '#/devices/bluetooth/SelectBluetooth';
import { useStandardPrinter } from '#/devices/labels/useStandardPrinter';
import { gbk } from '#/devices/printing/gbk';
import { builtInReceipt } from '#/devices/printing/receiptLayouts';
import { usePrinter } from '#/devices/printing/usePrinter';
import { usePrintOrder } from '#/devices/printing/usePrintOrder';
import { ScaleReader } from '#/devices/scale/ScaleReader';
import type { BluetoothDevice } from '#/services/session/preferences';
import { demoDevices, paperBluetooth } from '#backoffice/bluetooth';
import { answerWith, bindPlainSession } from '#test/wire';

jest.mock('#/services/diagnostics/crashReport', () => ({ processError: jest.fn() }));

const printed: { printer: string; bytes: number[] }[] = [];
Object.assign(navigator, {
  bluetooth: paperBluetooth(demoDevices, (printer, bytes) => printed.push({ printer, bytes })),
});

const printerOne: BluetoothDevice = { id: 'paper-0', name: '小票打印机', ble: true };
const scale = { id: 'paper-2', name: '电子秤' };
let store: Store;
const session = (preferences: object = {}) => {
  store = bindPlainSession({ preferences }) as unknown as Store;
};
const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
const use = <Result,>(hook: () => Result) => renderHook(hook, { wrapper }).result;

beforeEach(() => {
  printed.length = 0;
  session();
  answerWith(() => ({}));
  render(<OverlayHost />);
  // Devices report at any time, outside of `act`.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
});

test('a device is searched, connected, chosen and removed', async () => {
  const user = userEvent.setup();
  const onChange = jest.fn();
  const { rerender } = render(<SelectBluetooth device={{ id: '', name: '' }} onChange={onChange} />);
  expect(screen.getByText('未选择')).toBeTruthy();
  expect(screen.queryByRole('button', { name: '移除' })).toBeNull();
  await user.click(screen.getByRole('button', { name: '搜索' }));
  await user.click(await screen.findByRole('radio', { name: '小票打印机' }));
  await waitFor(() => expect(onChange).toHaveBeenCalledWith(printerOne));

  rerender(<SelectBluetooth device={printerOne} onChange={onChange} />);
  expect((await screen.findByRole('radio')).getAttribute('aria-checked')).toBe('true');
  await user.click(screen.getByRole('button', { name: '移除' }));
  await waitFor(() => expect(onChange).toHaveBeenLastCalledWith());
});

test('a job reaches the printer byte for byte, text as GBK; without a printer the user is sent to choose one', async () => {
  const { result } = renderHook(() => usePrinter(printerOne));
  result.current([27, 64, 200]);
  await waitFor(() => expect(printed).toEqual([{ printer: '小票打印机', bytes: [27, 64, 200] }]));

  const other = renderHook(() => usePrinter({ id: '', name: '' }, { useSUNMI: true }));
  other.result.current('苹果');
  expect(await screen.findByText('请前往设置选择打印机')).toBeTruthy();
});

test.each([
  ['no layout of head office', undefined, '请确认是否打印？', () => builtInReceipt('RECEIVE', order)],
  [
    'a layout for other paper',
    { size: 80, list: [{ type: 'CUSTOM_TEXT', custom_text: '谢谢' }] },
    '打印模板尺寸与当前打印机尺寸不一致，是否打印？',
    () => gbk('谢谢'),
  ],
])('a document is printed after a question: %s', async (_, template, question, expected) => {
  session({ orderPrinter: { enable: true, device: printerOne, paper: 58 } });
  answerWith(() => ({ body: { code: 0, data: template && { report_json: JSON.stringify(template) } } }));
  const result = use(() => usePrintOrder('RECEIVE'));
  const done = result.current(order);
  expect(await screen.findByText(question)).toBeTruthy();
  await userEvent.click(screen.getByRole('button', { name: '确定' }));
  await done;
  await waitFor(() => expect(printed).toHaveLength(1));
  expect(String(printed[0]!.bytes)).toContain(String(expected()));
});

test('a document that can’t be laid out is reported', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  session({ orderPrinter: { enable: true, device: printerOne, paper: 58 } });
  answerWith(() => ({ body: { code: 0 } }));
  const result = use(() => usePrintOrder('RECEIVE'));
  void result.current({ ...order, orderTotalMoney: '一百' as unknown as number });
  await userEvent.click(await screen.findByRole('button', { name: '确定' }));
  expect(await screen.findByText('单据内容异常，无法打印')).toBeTruthy();
  expect(printed).toEqual([]);
});

const order = {
  branchNum: 1,
  branchName: '一店',
  supplierName: '果园',
  orderFid: 'R1',
  orderAuditTime: '2026-05-08 10:00:00',
  details: [{ itemName: '苹果', itemUseQty: 2, itemUseUnit: '箱', itemUsePrice: 3, itemMoney: 6 }],
};

test('price tags of the standard form: one program per product and grade, in one write', async () => {
  session({ printer: printerOne, enableLabelPrinter: true });
  const template = {
    page: { size: { width: 40, height: 30 } },
    elements: [{ type: 'text', attr: { position: { x: 0, y: 0 }, size: { width: 40, height: 5 }, text: '价签' } }],
  };
  const items = [
    { itemNum: 1, printNums: 2 },
    { itemNum: 1, itemGradeNum: 5, printNums: 1 },
    { itemNum: 1, printNums: 9 },
  ];
  answerWith(({ url }) => {
    const result = url.includes('json.find')
      ? { report_json: JSON.stringify(template), item_json: JSON.stringify(items) }
      : url.includes('tag.print')
        ? 'key'
        : [];
    return { body: { code: 0, result } };
  });
  const { result } = renderHook(() => useStandardPrinter());
  const job = { branchNum: 1, reportId: 'r', items: [{ item_num: 1, print_nums: 2 }] };
  expect(await result.current.print(job)).toEqual({ success: true });
  await waitFor(() => expect(printed).toHaveLength(1));
  const text = String.fromCharCode(...printed[0]!.bytes);
  expect(text.match(/PRINT\b/g)).toHaveLength(2);

  expect(await result.current.print({ ...job, reportId: '' })).toMatchObject({ success: false });
  expect(await screen.findByText('请先选择打印模版')).toBeTruthy();
});

test.each([
  [null, '模版数据异常，请检查打印模版后重试'],
  [{ report_json: null, item_json: '[{}]' }, '模版数据异常，请检查打印模版后重试'],
  [{ report_json: '{}', item_json: null }, '打印商品数据异常'],
])('price tags that lack something are not printed, and the user hears what: %j', async (found, text) => {
  session({ printer: printerOne, enableLabelPrinter: true });
  answerWith(({ url }) => ({
    body: { code: 0, result: url.includes('json.find') ? found : url.includes('tag.print') ? 'key' : [] },
  }));
  const { result } = renderHook(() => useStandardPrinter());
  const job = { branchNum: 1, reportId: 'r', items: [{ item_num: 1, print_nums: 2 }] };
  expect(await result.current.print(job)).toMatchObject({ success: false, error: new Error(text) });
  expect(await screen.findByText(text)).toBeTruthy();
});

test('a weight is taken once while it stays on the scale, and again when the screen asks for it', async () => {
  session({ enableScale: true, scaleType: '台衡', scale });
  const once = jest.fn();
  const again = jest.fn(() => true);
  render(<ScaleReader onData={once} />, { wrapper });
  render(<ScaleReader onData={again} />, { wrapper });
  await waitFor(() => expect(again.mock.calls.length).toBeGreaterThan(2));
  expect(once.mock.calls).toEqual([[1.234, 'kg']]);
});

test('only the screen in front is weighed for', async () => {
  session({ enableScale: true, scaleType: '台衡', scale });
  const [covered, front] = [jest.fn(), jest.fn()];
  const reader = (isInFront: boolean, onData: () => void) => (
    <NavigationContext.Provider value={{ isFocused: () => isInFront } as never}>
      <ScaleReader onData={onData} />
    </NavigationContext.Provider>
  );
  render(
    <>
      {reader(false, covered)}
      {reader(true, front)}
    </>,
    { wrapper },
  );
  await waitFor(() => expect(front).toHaveBeenCalled());
  expect(covered).not.toHaveBeenCalled();
});
