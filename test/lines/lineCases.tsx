import { act, screen, waitFor, within } from '@testing-library/react';
import type { RootState } from '#/app/rootReducer';
import type { OrderLine } from '#/services/goods/records';
import { round } from '#/services/numbers/round';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, scanCode, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

let weigh: (weight: number) => void = () => {};
jest.mock('#/devices/scale/ScaleReader', () => ({
  ScaleReader: ({ onData }: { onData: typeof weigh }) => {
    weigh = onData;
    return null;
  },
}));

/** The screens that change the lines of one kind of document. Fields that a kind doesn't have are left out. */
interface LineScreens {
  slice: keyof RootState;
  /** The header of the document. Its lines are in `order.details`, unless `hold` and `held` say otherwise. */
  order?: object;
  hold?: (line: OrderLine) => object;
  held?: (state: RootState) => OrderLine | undefined;
  /** Returns the line with the kind's own field names. */
  own?: (line: OrderLine) => object;
  user: object;
  setting?: object;
  preferences?: object;
  /** The editor, and its title for the quantity. */
  editor?: string;
  quantity?: string;
  /** Its title for the base quantity; "基本数量" unless given. */
  base?: string;
  price?: string;
  remark?: string;
  /** The unit is chosen in the editor. */
  hasUnits?: boolean;
  /** An emptied quantity is an error, as 0 would refuse the goods or remove them. */
  asksForNumber?: boolean;
  /** The editor has a field for free goods. */
  asksForGifts?: boolean;
  /** A line may hold free goods alone. */
  hasPresents?: boolean;
  /** The screen of the document, whose lines have a stepper and a remark. */
  list: string;
  /** The lines are read-only there, and can only be changed in their editor. */
  isListShown?: boolean;
  /** Further parameters of the screens, the name of the one with the line, … */
  params?: object;
  param?: string;
  /** … and how to find the line in a list of goods. */
  find?: () => Promise<unknown>;
  scan?: string;
  /** The goods to choose from, each with a stepper. */
  goods?: string;
  /** The editor that reads the scale, and its title for the base quantity. */
  scale?: [route: string, base: string];
  /** Different results for some cases, by name, or 'left out'. */
  otherwise?: Record<string, Partial<OrderLine> | 'left out'>;
}

/** A case of 24 cartons at 3, … */
const oneCase = { itemUseUnit: '箱', itemUseRate: 24, itemUseQty: 1, itemQty: 24, itemPrice: 3, itemUsePrice: 72 };
/** … and ten cartons, which aren't a whole number of cases, with a typed amount. */
const tenCartons = { ...oneCase, itemUseQty: 0.417, itemQty: 10, itemMoney: 29.99 };
const fiveCartons = { ...oneCase, itemUseQty: 0.208, itemQty: 5, itemMoney: 15 };
const onlyFree = { ...oneCase, itemUseQty: 0, itemQty: 0, itemPresentUseQty: 2, itemPresentQty: 48 };
const halfCase = { ...oneCase, itemUseQty: 0.57, itemQty: 13.68, itemMoney: 41.04 };

/** Returns the last field with this name, as the screen below is still in the page. */
const fieldOf = async (label: string) => (await screen.findAllByLabelText<HTMLInputElement>(label)).at(-1)!;
const enter = async (label: string, value: string) => {
  const field = await fieldOf(label);
  await user.clear(field);
  await user.type(field, value);
};
const typeRemark = async () => {
  await pressButton('编辑备注');
  await user.type(await screen.findByPlaceholderText('输入备注内容'), '易碎{Enter}');
};
const chooseUnit = async (from: string, to: string) => {
  await user.click((await screen.findAllByRole('button', { name: new RegExp(`^${from}`) }))[0]!);
  const wheel = await screen.findByRole('listbox');
  await user.click(within(wheel).getByRole('option', { name: to }));
  await press('确定');
};

interface Case {
  from: Partial<OrderLine>;
  on: 'editor' | 'list' | 'goods' | 'scan';
  act: (kind: LineScreens, barcode: string) => Promise<void>;
  stored: Partial<OrderLine>;
  /** The editor shows an error and stays open. */
  refused?: boolean;
  /** What the kind needs for this case. */
  needs?: 'price' | 'hasUnits' | 'asksForNumber' | 'asksForGifts' | 'hasPresents';
}

const CASES: Record<string, Case> = {
  'ten cases are typed': {
    from: oneCase,
    on: 'editor',
    act: ({ quantity }) => enter(quantity!, '10'),
    stored: { itemUseQty: 10, itemQty: 240, itemMoney: 720 },
  },
  'two cartons are typed': {
    from: { ...oneCase, itemUseQty: 10, itemQty: 240, itemMoney: 720 },
    on: 'editor',
    act: ({ base = '基本数量' }) => enter(base, '2'),
    stored: { itemUseQty: 0.083, itemQty: 2, itemUseRate: 24, itemMoney: 6 },
  },
  'another unit is chosen': {
    from: { ...oneCase, itemMoney: 72 },
    on: 'editor',
    needs: 'hasUnits',
    act: async ({ price }) => {
      // The price is back with the new unit, and isn't that of the digit that was deleted last.
      if (price) await user.type(await fieldOf(price), '{End}{Backspace}{Backspace}');
      await chooseUnit('箱', '盒');
    },
    stored: { itemUseUnit: '盒', itemUseQty: 1, itemQty: 1, itemUsePrice: 3, itemMoney: 3 },
  },
  'an amount in base units is written in another unit': {
    from: { ...oneCase, itemMoney: 72 },
    on: 'editor',
    needs: 'hasUnits',
    act: async ({ base = '基本数量' }) => {
      await enter(base, '48');
      await chooseUnit('箱', '盒');
    },
    stored: { itemUseUnit: '盒', itemUseQty: 48, itemQty: 48, itemUsePrice: 3, itemMoney: 144 },
  },
  'another price is typed': {
    from: { ...oneCase, itemMoney: 72 },
    on: 'editor',
    needs: 'price',
    act: ({ price }) => enter(price!, '252'),
    stored: { itemUsePrice: 252, itemPrice: 10.5, itemQty: 24, itemMoney: 252 },
  },
  'a price is emptied': {
    from: { ...oneCase, itemMoney: 72 },
    on: 'editor',
    needs: 'price',
    act: async ({ price }) => user.clear(await fieldOf(price!)),
    refused: true,
    stored: { ...oneCase, itemMoney: 72 },
  },
  'a quantity is emptied': {
    from: oneCase,
    on: 'editor',
    needs: 'asksForNumber',
    act: async ({ quantity }) => user.clear(await fieldOf(quantity!)),
    refused: true,
    stored: { itemUseQty: 1 },
  },
  'free goods are typed': {
    from: tenCartons,
    on: 'editor',
    needs: 'asksForGifts',
    act: () => enter('赠品数量', '2'),
    stored: { ...tenCartons, itemPresentUseQty: 2, itemPresentUnit: '箱', itemPresentQty: 48 },
  },
  'a remark alone is typed': {
    from: tenCartons,
    on: 'editor',
    act: ({ remark = '备注' }) => enter(remark, '易碎'),
    stored: { ...tenCartons, itemMemo: '易碎' },
  },
  'a remark alone is typed in the list': {
    from: tenCartons,
    on: 'list',
    act: typeRemark,
    stored: { ...tenCartons, itemMemo: '易碎' },
  },
  'a remark is typed for what comes free': {
    from: onlyFree,
    on: 'list',
    needs: 'hasPresents',
    act: typeRemark,
    stored: { ...onlyFree, itemMemo: '易碎' },
  },
  'less than nothing is typed': {
    from: { ...oneCase, itemMoney: 72 },
    on: 'editor',
    act: ({ quantity }) => enter(quantity!, '-2'),
    refused: true,
    stored: { ...oneCase, itemMoney: 72 },
  },
  'one step more': {
    from: halfCase,
    on: 'list',
    act: () => pressButton('增加'),
    stored: { itemUseQty: 1.57, itemQty: 37.68, itemMoney: 113.04 },
  },
  'one case more than five cartons, and one less': {
    from: fiveCartons,
    on: 'list',
    act: async () => {
      await pressButton('增加');
      await pressButton('减少');
    },
    stored: fiveCartons,
  },
  'one step more among the goods': {
    from: fiveCartons,
    on: 'goods',
    act: async () => {
      await pressButton('乳品');
      await pressButton('增加');
    },
    stored: { itemUseQty: 1.208, itemQty: 29, itemMoney: 87 },
  },
  'two scans': {
    from: fiveCartons,
    on: 'scan',
    act: async ({ otherwise }, barcode) => {
      const { itemUseQty: last = 2.208 } = (otherwise?.['two scans'] ?? {}) as Partial<OrderLine>;
      await waitFor(() => expect(deviceEvents.heard('onScanSuccess')).toBe(true));
      for (const shown of [last - 1, last]) {
        await scanCode(barcode);
        await screen.findAllByText(String(round(shown, 3)));
      }
    },
    stored: { itemUseQty: 2.208, itemQty: 53, itemMoney: 159 },
  },
};

const KEEPS_ENTERED = 'what is typed is not lost by the way back';
const asksToLeave = () => answer('有未保存数据，是否退出？', '取消');

/** Opens a screen of the kind with one line of the goods. `stored` is that line as the document holds it. */
async function open(kind: LineScreens, route: string, name: string, from: Partial<OrderLine>) {
  const backOffice = createBackOffice();
  const found = backOffice.world.goods.find(({ itemName: each }) => each === name)!;
  // Branches only take in what they make.
  found.itemManufactureFlag = true;
  const { itemNum, itemCode, itemName, itemUnit, itemAssistUnit, itemBarcodes, itemCostMode } = found;
  const goods = { itemNum, itemCode, itemName, itemUnit, itemAssistUnit, itemBarcodes, itemCostMode };
  const line = { orderDetailNum: 1, ...goods, ...from } as unknown as OrderLine;
  const item = kind.own?.(line) ?? line;
  const { store } = await renderApp(route, {
    below: route === kind.list || route === kind.scan ? [] : [kind.list],
    backOffice,
    user: kind.user,
    params: { ...kind.params, [kind.param ?? 'item']: item },
    state: {
      setting: { orderForbidNegative: true, ...kind.setting },
      preferences: { enableScale: true, ...kind.preferences },
      [kind.slice]: kind.hold?.(item as unknown as OrderLine) ?? {
        order: { orderFid: '', orderState: 1, images: [], ...kind.order, details: [item] },
      },
    } as { [Key in keyof RootState]?: Partial<RootState[Key]> },
  });
  const detailsIn = (state: RootState) =>
    (state[kind.slice] as unknown as { order: { details: OrderLine[] } }).order.details;
  const stored = () => kind.held?.(store.getState()) ?? detailsIn(store.getState())[0];
  return { stored, barcode: itemBarcodes!.split(',')[0]! };
}

/** Runs the table of cases on all screens that change lines of these kinds. */
export const testLines = (kinds: Record<string, LineScreens>) =>
  describe.each(Object.entries(kinds))('%s', (_, kind) => {
    const fits = ([name, { on, needs }]: [string, Case]) =>
      kind[on] &&
      !(on === 'list' && kind.isListShown) &&
      (!needs || kind[needs]) &&
      kind.otherwise?.[name] !== 'left out';
    test.each(Object.entries(CASES).filter(fits))('%s', async (name, each) => {
      const { stored, barcode } = await open(kind, kind[each.on]!, '纯牛奶200ml', each.from);
      if (each.on === 'list') await kind.find?.();
      await each.act(kind, barcode);
      if (each.on === 'editor') await press('确定');
      if (each.refused) await screen.findByRole('alertdialog');
      else if (each.on === 'editor') await arriveAt(kind.list);
      const { itemMoney } = stored() ?? {};
      // The list shows the money that will be booked, however the quantity is rounded.
      if (each.on === 'editor' && !each.refused && kind.price && !kind.isListShown && itemMoney)
        await waitFor(() => expect(document.body.textContent).toContain(`¥${itemMoney}`));
      await waitFor(() => expect(stored()).toMatchObject((kind.otherwise?.[name] as object) ?? each.stored));
      if (!each.refused || kind.otherwise?.[KEEPS_ENTERED] === 'left out') return;
      // Where the field has already refused the quantity, a dialog covers the button, but a test can still press it.
      if (shownRoute() !== kind.editor) return;
      await user.click(within(screen.getByRole('alertdialog')).getByText('确定'));
      await pressButton('返回');
      await asksToLeave();
    });

    if (kind.editor && kind.otherwise?.[KEEPS_ENTERED] !== 'left out')
      test(KEEPS_ENTERED, async () => {
        const { stored } = await open(kind, kind.editor!, '纯牛奶200ml', oneCase);
        await enter(kind.quantity!, '10');
        await pressButton('返回');
        await asksToLeave();
        await press('确定');
        await arriveAt(kind.list);
        expect(stored()).not.toMatchObject({ itemUseQty: 1 });
      });
    if (kind.editor && kind.otherwise?.[KEEPS_ENTERED] !== 'left out')
      test('what was entered and turned back is no loss', async () => {
        await open(kind, kind.editor!, '纯牛奶200ml', oneCase);
        for (const typed of ['10', '1']) await enter(kind.quantity!, typed);
        for (const typed of ['80', '72']) if (kind.price) await enter(kind.price, typed);
        for (const typed of ['2', '0']) if (kind.asksForGifts) await enter('赠品数量', typed);
        for (const [from, to] of ['箱盒', '盒箱']) if (kind.hasUnits) await chooseUnit(from!, to!);
        await pressButton('返回');
        await arriveAt(kind.list);
      });

    if (kind.scale)
      test('a typed quantity stands until the scale was emptied and loaded again', async () => {
        const [route, base] = kind.scale!;
        const apples = {
          itemUseUnit: '公斤',
          itemUseRate: 1,
          itemUseQty: 0,
          itemQty: 0,
          itemPrice: 9,
          itemUsePrice: 9,
        };
        const { stored } = await open(kind, route, '嘎啦苹果70#', apples);
        const field = await fieldOf(base);
        const shows = async (weight: number, value: string) => {
          await act(async () => weigh(weight));
          await waitFor(() => expect(field.value).toBe(value));
        };
        await shows(1.5, '1.5');
        await enter(base, '2');
        await shows(0.082, '2');
        await shows(0, '2');
        await shows(3.5, '3.5');
        await press('确定');
        await arriveAt(kind.list);
        expect(stored()).toMatchObject({ itemUseQty: 3.5, itemQty: 3.5, itemMoney: 31.5 });
      });
  });
