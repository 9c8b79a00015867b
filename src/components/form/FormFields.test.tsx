import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { FormFields, settleFields } from '#/components/form/FormFields';
import { type FormGroup, rowsWithin } from '#/components/form/formRows';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { Text } from '#/components/text/Text';
import { press } from '#test/hands';

interface Goods {
  name: string;
  price: number;
  double: number;
  isSold: boolean;
  kind: number;
}

const opened = jest.fn();
const groupsOf = (goods: Goods, mayEdit: boolean): FormGroup<Goods>[] => [
  {
    title: '商品',
    rows: [
      { type: 'text', title: '名称', field: 'name', locked: !mayEdit },
      {
        type: 'number',
        title: '价格',
        field: 'price',
        follow: (held, price) => ({ price, double: price * 2, name: `${held.name}+` }),
      },
      { type: 'number', title: '两倍', field: 'double', visible: goods.price > 0, emptyAs: 'before' },
      { type: 'switch', title: '在售', field: 'isSold' },
      { type: 'options', title: '类型', field: 'kind', options: [{ value: 1, label: '标准' }] },
      {
        type: 'link',
        title: '明细',
        readable: true,
        open: async (isEditable) => {
          opened(goods.name, isEditable);
          return isEditable ? () => ({ name: '梨' }) : undefined;
        },
      },
      { type: 'link', title: '改价', open: async () => undefined },
    ],
  },
];

function Form({ readOnly, mayEdit = true }: { readOnly?: boolean; mayEdit?: boolean }) {
  const [goods, setGoods] = useState<Goods>({ name: '苹果', price: 0, double: 0, isSold: true, kind: 1 });
  return <FormFields draft={goods} onChange={setGoods} groups={groupsOf(goods, mayEdit)} readOnly={readOnly} />;
}

const field = (name: string) => screen.getByRole<HTMLInputElement>('textbox', { name });
const type = (name: string, value: string) => fireEvent.change(field(name), { target: { value } });

test('a value brings along what follows from it, and rows come and go with the record', () => {
  render(<Form />);
  expect(screen.queryByText('两倍')).toBeNull();
  type('价格', '3');
  expect([field('两倍').value, field('名称').value]).toEqual(['6', '苹果+']);
});

interface Priced {
  price: number;
  tax: number;
  term?: { days?: number };
}
const pricedRows = ({ term }: Priced): FormGroup<Priced>['rows'] => [
  {
    type: 'number',
    title: '价格',
    field: 'price',
    precision: 2,
    emptyAs: 'before',
    follow: (_, price) => ({ price, tax: price / 10 }),
  },
  { type: 'number', title: '天数', value: term?.days, follow: (_, days) => ({ term: { days } }) },
];
let held: Priced;
function Prices() {
  const [draft, setDraft] = useState<Priced>({ price: 12.504, tax: 1.3 });
  held = draft;
  return <FormFields draft={draft} onChange={setDraft} groups={[{ rows: pricedRows(draft) }]} />;
}

test('a number that is deleted or put back digit by digit is the one from before, with what has followed from it', () => {
  render(<Prices />);
  const typeAll = (name: string, ...texts: string[]) => {
    for (const text of texts) {
      type(name, text);
      expect(field(name).value).toBe(text);
    }
    fireEvent.blur(field(name));
  };
  for (const last of ['', '12.5']) {
    typeAll('价格', '12', '1', last);
    expect([held, field('价格').value]).toEqual([{ price: 12.504, tax: 1.3 }, '12.5']);
  }
  // There were no days, which isn't the same as 0 days.
  typeAll('天数', '7', '');
  expect(held).toStrictEqual({ price: 12.504, tax: 1.3, term: undefined });
  typeAll('天数', '7');
  typeAll('天数', '');
  expect(held.term).toEqual({ days: 0 });
});

test('a number of a step that is typed and deleted leaves a step that was added meanwhile', () => {
  interface Offer {
    steps: { money?: number }[];
  }
  let held: Offer = { steps: [{}] };
  const draw = () => {
    const rows = rowsWithin<Offer, Offer['steps'][number]>(
      held.steps[0]!,
      [{ type: 'number', title: '立减', field: 'money' }],
      ({ steps: [first, ...others] }, change) => ({ steps: [{ ...first, ...change(first!) }, ...others] }),
    );
    return <FormFields draft={held} onChange={(update) => (held = update(held))} groups={[{ rows }]} />;
  };
  const { rerender } = render(draw());
  type('立减', '5');
  // On phones the button for it leaves the focus in the field.
  held = { steps: [...held.steps, { money: 7 }] };
  rerender(draw());
  type('立减', '');
  expect(held).toEqual({ steps: [{}, { money: 7 }] });
});

let copies: number;
function Copies() {
  const [draft, setDraft] = useState({ copies: 1 });
  copies = draft.copies;
  return (
    <FormFields
      draft={draft}
      onChange={setDraft}
      groups={[{ rows: [{ type: 'number', title: '张数', field: 'copies' }] }]}
      refuse={(wanted) => ((wanted.copies ?? 0) > 50 ? '最多50张' : undefined)}
    />
  );
}

test.each([[['6', '60']], [['60']]])(
  'of a refused number no digit counts, and the field shows the one before: %j',
  (texts) => {
    render(<Copies />);
    act(() => field('张数').focus());
    for (const text of texts) type('张数', text);
    expect([copies, field('张数').value]).toEqual([1, '1']);
  },
);

test('a part opens with the record as it is by then, and its answer changes it', async () => {
  render(<Form />);
  type('名称', '香蕉');
  fireEvent.click(screen.getByText('明细'));
  expect(opened).toHaveBeenLastCalledWith('香蕉', true);
  expect(await screen.findByDisplayValue('梨')).toBeTruthy();
});

const box = { unit: '个', pack: '箱', holds: 12, isSold: true };
let units: string[] = [];
let packed = box;
const packRows: FormGroup<typeof box>['rows'] = [
  {
    type: 'choice',
    title: '单位',
    async open() {
      const unit = units.shift()!;
      return ({ pack, holds }) => ({ unit, holds: unit === pack ? 1 : holds });
    },
  },
  {
    type: 'options',
    title: '包装',
    field: 'pack',
    options: ['箱', '袋'].map((value) => ({ value, label: value })),
    follow: ({ holds }, pack) => ({ pack: String(pack), holds: pack === '袋' ? 1 : holds }),
  },
  { type: 'switch', title: '在售', field: 'isSold' },
];
function Box() {
  const [draft, setDraft] = useState(box);
  packed = draft;
  return <FormFields draft={draft} onChange={setDraft} groups={[{ rows: packRows }]} />;
}

test('a choice that is corrected at once leaves no trace of the first one', async () => {
  units = ['箱', '瓶', '箱', '瓶'];
  render(<Box />);
  const choose = () => act(async () => void fireEvent.click(screen.getByText('单位')));
  await choose();
  expect(packed).toEqual({ ...box, unit: '箱', holds: 1 });
  await choose();
  expect(packed).toEqual({ ...box, unit: '瓶' });
  await choose();
  // What was changed since stays.
  fireEvent.click(screen.getByRole('switch'));
  await choose();
  expect(packed).toEqual({ ...box, unit: '瓶', holds: 1, isSold: false });
});

test('an option that is corrected at once leaves no trace either', async () => {
  render(
    <>
      <Box />
      <OverlayHost />
    </>,
  );
  for (const [pack, holds] of [
    ['袋', 1],
    ['箱', 12],
  ] as const) {
    await press('包装');
    await press(pack);
    await press('确定');
    await waitFor(() => expect(packed).toEqual({ ...box, pack, holds }));
  }
});

test('a record that is only read has no fields, and its parts open to be read', () => {
  render(<Form readOnly />);
  expect(screen.queryAllByRole('textbox')).toEqual([]);
  expect(screen.queryAllByRole('switch')).toEqual([]);
  for (const text of ['苹果', '是', '标准']) expect(screen.getByText(text)).toBeTruthy();
  expect(screen.queryByText('改价')).toBeNull();
  fireEvent.click(screen.getByText('明细'));
  expect(opened).toHaveBeenLastCalledWith('苹果', false);
});

test('a locked row keeps its value', () => {
  render(<Form mayEdit={false} />);
  expect(field('名称').readOnly).toBe(true);
});

test('a missing number is shown empty, so that 0 can be entered', () => {
  let held: { days?: number } = {};
  const groups: FormGroup<typeof held>[] = [{ rows: [{ type: 'number', title: '天数', field: 'days' }] }];
  render(<FormFields draft={held} onChange={(update) => (held = update(held))} groups={groups} />);
  expect((field('天数') as HTMLInputElement).value).toBe('');
  type('天数', '0');
  expect(held).toEqual({ days: 0 });
});

test('a number is brought within its bounds when the field is left, and an emptied one is what the row says', () => {
  interface Limits {
    hours?: number | null;
    most?: number | null;
    code: string;
  }
  let held: Limits = { hours: 5, most: 3, code: 'geheim' };
  const groups: FormGroup<Limits>[] = [
    {
      rows: [
        { type: 'number', title: '小时', field: 'hours', bounds: [5, 24] },
        { type: 'number', title: '限购', field: 'most', emptyAs: null },
      ],
    },
    { rows: [], below: <Text>添加</Text> },
    { rows: [{ type: 'text', title: '密码', field: 'code', masked: 'new' }] },
  ];
  const draw = (readOnly = false) => (
    <FormFields draft={held} onChange={(update) => (held = update(held))} groups={groups} readOnly={readOnly} />
  );
  const { rerender } = render(draw());
  type('小时', '1');
  rerender(draw());
  const settled = settleFields(held, () => groups);
  expect(settled.hours).toBe(5);
  // Nothing has changed, so there is nothing to save.
  expect(settleFields(settled, () => groups)).toBe(settled);
  // A stored value outside its bounds stays until the user changes it.
  const stored = { ...held, hours: 30 };
  expect(settleFields({ ...stored, most: 4 }, () => groups, stored).hours).toBe(30);
  expect(settleFields({ ...stored, hours: 31 }, () => groups, stored).hours).toBe(24);
  type('小时', '10');
  rerender(draw());
  fireEvent.blur(field('小时'));
  type('限购', '');
  expect(held).toEqual({ hours: 10, most: null, code: 'geheim' });
  type('小时', '99');
  rerender(draw());
  fireEvent.blur(field('小时'));
  expect(held.hours).toBe(24);
  expect(screen.getByText('添加')).toBeTruthy();
  rerender(draw(true));
  expect(screen.queryByText('geheim')).toBeNull();
});

test('a stored number stays out of its bounds when its field is only visited, whatever was typed into the last form', () => {
  const groups: FormGroup<{ hours: number }>[] = [
    { rows: [{ type: 'number', title: '小时', field: 'hours', bounds: [5, 24] }] },
  ];
  const onChange = jest.fn();
  const draw = (hours: number) => render(<FormFields draft={{ hours }} onChange={onChange} groups={groups} />);
  // On phones the form closes while its field has the keyboard.
  const last = draw(6);
  type('小时', '7');
  last.unmount();
  onChange.mockClear();
  draw(30);
  fireEvent.focus(field('小时'));
  fireEvent.blur(field('小时'));
  expect(onChange).not.toHaveBeenCalled();
});
