import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { type ComponentProps, Profiler, useReducer, useState } from 'react';
import { Provider } from 'react-redux';
import { OrderItem } from '#/components/goods/OrderItem';
import { EditNotes } from '#/components/input/EditNotes';
import { ListView } from '#/components/list/ListView';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { Text } from '#/components/text/Text';
import { orderStatistic } from '#/services/documents/statistics';
import { bindPlainSession } from '#test/wire';

const draw = (props: ComponentProps<typeof OrderItem>, privileges: string[] = []) =>
  render(
    <Provider store={bindPlainSession({ user: { privileges } }) as never}>
      <OrderItem itemName="苹果" itemUseUnit="箱" {...props} />
      <OverlayHost />
    </Provider>,
  ).container.textContent;

test.each([
  ['money and price rounded for the eye', { itemUsePrice: 3.3333, itemUseQty: 3 }, /¥10\.00¥3\.33\/箱3箱$/],
  ['the money that the totals count', { itemUsePrice: 1.15, itemUseQty: 0.1 }, /¥0\.12¥/],
  ['the base quantity beside it', { itemUseQty: 2, itemQty: 24, itemUnit: '个' }, /2箱\(24个\)$/],
  ['no base quantity in the same unit', { itemUseQty: 2, itemQty: 2, itemUnit: '箱' }, /\/箱2箱$/],
  ['decimals as asked', { itemUseQty: 1.23456, precision: 4 }, /1\.2346箱$/],
  ['money by base price', { priceAmount: true, itemQty: 5, itemUsePrice: 7, itemUseQty: 1 }, /¥0\.00¥/],
  ['a price that nobody knows', { itemUseQty: 3 }, /苹果¥--¥--\/箱3箱$/],
  ['what only some may see', { itemUsePrice: 3, itemUseQty: 3, priceAuthority: '销售价查询' }, /\*\*\*\*\*\*\/箱3箱$/],
  [
    'presents before the notes, and the notes before other notes',
    {
      itemPresentUseQty: 2,
      itemPresentUseUnit: '个',
      itemMemo: '轻放',
      footer: [{ title: '批复备注', content: '可以' }],
    },
    /赠品：2个备注：轻放$/,
  ],
  ['presents without a unit of their own', { itemPresentUseQty: 2 }, /赠品：2箱$/],
  [
    'other notes that say something',
    {
      footer: [
        { title: '申请备注', content: '' },
        { title: '批复备注', content: '可以' },
      ],
    },
    /箱批复备注：可以$/,
  ],
])('%s', (_, props, text) => expect(draw({ editable: false, ...props })).toMatch(text));

const press = (name: string) => userEvent.click(screen.getByRole('button', { name }));

test('each edit hands on the rest of the line as exact as it came', async () => {
  const [onChange, onPress] = [jest.fn(), jest.fn()];
  draw({ itemUseQty: 1.23456, itemMemo: '轻放', onChange, onPress });

  await press('编辑备注');
  await userEvent.keyboard('!{Enter}');
  expect(onChange).toHaveBeenLastCalledWith(1.23456, '轻放!');
  await press('增加');
  expect(onChange).toHaveBeenLastCalledWith(2.235, '轻放');
  await press('1.235');
  await userEvent.tab();
  expect(onChange).toHaveBeenCalledTimes(2);

  // A press in the field isn't one on the line. A press on the line comes after the typed quantity.
  await press('1.235');
  await userEvent.keyboard('12');
  await userEvent.click(screen.getByLabelText('数量'));
  expect(onPress).not.toHaveBeenCalled();
  await press('苹果');
  expect(onChange).toHaveBeenLastCalledWith(12, '轻放');
  expect(onPress).toHaveBeenCalledTimes(1);
  expect(onPress.mock.invocationCallOrder[0]).toBeGreaterThan(onChange.mock.invocationCallOrder.at(-1)!);
});

test('notes that stayed as they were are not reported, also where there were none', async () => {
  const onChange = jest.fn();
  render(
    <>
      <EditNotes onChange={onChange} />
      <OverlayHost />
    </>,
  );
  await press('编辑备注');
  await userEvent.keyboard('!{Backspace}');
  await press('确定');
  expect(onChange).not.toHaveBeenCalled();
});

const drawn = jest.fn();
const lines = Array.from({ length: 1000 }, (_, num) => ({
  num,
  itemName: `商品${num}`,
  itemUseQty: 1,
  itemUsePrice: 2,
}));
type Line = (typeof lines)[number];

const replaceLine = (held: Line[], changed: Line) => held.map((line) => (line.num === changed.num ? changed : line));

function LongDocument() {
  const [held, change] = useReducer(replaceLine, lines);
  // A constant element, as the React Compiler makes it in the app.
  const [renderItem] = useState(() => ({ item }: { item: Line }) => (
    <Profiler id={item.itemName} onRender={drawn}>
      <OrderItem {...item} onChangeUseQty={(itemUseQty) => change({ ...item, itemUseQty })} />
    </Profiler>
  ));
  return (
    <>
      <ListView
        fetch={async () => []}
        data={held}
        keyExtractor={({ num }) => String(num)}
        initialNumToRender={40}
        renderItem={renderItem}
      />
      <Text role="status">{orderStatistic(held, { price: 'itemUsePrice', quantity: 'itemUseQty' }).money}</Text>
    </>
  );
}

test('in a document of 1,000 lines a new quantity draws its line and the totals', async () => {
  render(
    <Provider store={bindPlainSession() as never}>
      <LongDocument />
    </Provider>,
  );
  expect(drawn).toHaveBeenCalledTimes(40);
  drawn.mockClear();
  await userEvent.click(screen.getAllByLabelText('增加')[7]!);
  expect(new Set(drawn.mock.calls.map(([name]) => name))).toEqual(new Set(['商品7']));
  expect(screen.getByText('2002')).toBeTruthy();
});
