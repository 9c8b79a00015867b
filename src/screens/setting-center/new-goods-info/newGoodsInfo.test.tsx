import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { LICENSE_RETAIL } from '#/services/platform/appConstants';
import { deviceEvents } from '#/services/platform/deviceEvents';
import type { ItemSpec, ProductRecord } from '#/trade/goods/company/companyGoods';
import { plainProduct } from '#/trade/goods/company/openProduct';
import { companyProduct, SETTINGS } from '#backoffice/areas/companyGoods';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { baseRights } from '#backoffice/seed/baseRights';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const at = (name: string) => `setting-center/new-goods-info/${name}` as const;

const field = async (name: string) => (await screen.findAllByLabelText<HTMLInputElement>(name)).at(-1)!;
const type = async (name: string, text: string) =>
  void fireEvent.change(await field(name), { target: { value: text } });

/** Returns a company with its records in the goods centre. */
const company = (rights: string[] = baseRights, setting: object = {}) => ({
  unionUser: { id: 8, company: { id: 9, name: '', new_interface_flag: true }, auth: { BASE: new Set(rights) } },
  setting,
});

interface Opening {
  state?: object;
  user?: object;
  /** The differences to the goods of the demo chain. */
  changes?: object;
  backOffice?: BackOffice;
}

/** Opens the detail or the editor of goods in the archive. */
async function open(name: string, action?: '编辑', { state = company(), changes, ...options }: Opening = {}) {
  const app = await renderApp('vio/goods-info/search', { state, ...options });
  const { world } = app.backOffice;
  const goods = world.goods.find(({ itemName }) => itemName.startsWith(name))!;
  Object.assign(goods, { itemMinPrice: 0, itemMaxPrice: 0 }, changes);
  await user.type(await screen.findByPlaceholderText(/./), goods.itemCode);
  await waitFor(() => expect(screen.getAllByText(goods.itemName)).toHaveLength(1));
  await (action ? pressButton(action) : press(goods.itemName));
  await arriveAt(at(action ? 'edit' : 'detail'));
  return { ...app, goods, saved: () => companyProduct(world, goods.itemNum) as ProductRecord };
}

const save = async () => {
  await pressButton('确定');
  await answer('请确认是否保存商品?');
};
/** Adds a spec for the tills, with the base unit. */
async function addSpec(name: string) {
  await press('规格明细');
  await arriveAt(at('product-spec-list'));
  await pressButton('添加');
  await arriveAt(at('product-spec-edit'));
  await type('规格名称', name);
  fireEvent.blur(await field('规格名称'));
  await pressButton('确定');
  await answer('请选择规格单位');
  await user.click(await screen.findByRole('switch', { name: '线下' }));
  await pressButton('确定');
  await answer('请确认是否保存明细?');
  await arriveAt(at('product-spec-list'));
  await pressButton('确定');
  await arriveAt(at('edit'));
}

test('new specs get codes of the category, also when these could not be read at first', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'item.code.generate', reply: { code: 1, msg: '系统繁忙' }, times: 1 });
  const { saved } = await open('东北大米', '编辑', { user: { branchProduct: LICENSE_RETAIL }, backOffice });
  await answer('系统繁忙', '重试');
  await addSpec('促销装');
  await save();
  await waitFor(() => expect(saved().item_specs).toHaveLength(2));
  expect(saved().item_specs![1]!.spec_code).toMatch(/^0601/);
});

test('new specs are made once, also when the reply to their save was lost', async () => {
  const { saved, requests, backOffice } = await open('东北大米', '编辑', { user: { branchProduct: LICENSE_RETAIL } });
  const updates = () => requests.filter(({ path }) => path.endsWith('item.update'));
  const sentNumbers = () =>
    (updates().at(-1)!.body as { item_spec_list: ItemSpec[] }).item_spec_list.map(({ spec_num }) => spec_num);
  /** The editor reads the record after each save. */
  const saveAndRead = async () => {
    const before = updates().length;
    await save();
    await waitFor(() => expect(updates()).toHaveLength(before + 1));
    await waitFor(() => expect(screen.queryByText('提交中')).toBeNull());
  };
  await addSpec('促销装');
  await saveAndRead();
  const numbers = saved().item_specs!.map(({ spec_num }) => spec_num);
  await saveAndRead();
  expect(sentNumbers()).toEqual(numbers);

  await addSpec('节日装');
  backOffice.faults.push({ path: 'item.update', drop: 'reply', times: 1 });
  await save();
  await answer(/网络/);
  const made = saved().item_specs!.map(({ spec_num }) => spec_num);
  expect(made).toHaveLength(3);
  await saveAndRead();
  expect(sentNumbers()).toEqual(made);
});

test('a spec that gets another name gets its short code, unless one was typed', async () => {
  const box: ItemSpec = { spec_num: 2, spec_code: '2', spec_name: '箱装', spec_pinyin: 'XZ', spec_unit_name: '箱' };
  const value: ItemSpec = { ...box, convert_rate: 12, scene_list: ['ONLINE'] };
  const rename = async (pinyin?: string) => {
    const onChange = jest.fn();
    const params = { value, index: 0, specItems: [value], item: { item_spec_list: [value] }, onChange };
    const { unmount } = await renderApp(at('product-spec-edit'), { params, state: company() });
    await type('规格名称', '袋装');
    if (pinyin) await type('速记码', pinyin);
    await pressButton('确定');
    await answer('请确认是否保存明细?');
    await waitFor(() => expect(onChange).toHaveBeenCalled());
    unmount();
    return onChange.mock.calls[0]![0] as ItemSpec;
  };
  expect(await rename()).toMatchObject({ spec_name: '袋装', spec_pinyin: 'DZ' });
  expect(await rename('D2')).toMatchObject({ spec_name: '袋装', spec_pinyin: 'D2' });
});

/** Delays short codes until the returned function is called. A slowly typed name requests several. */
function holdShortCode({ faults }: BackOffice): () => void {
  let answerName = () => {};
  const until = new Promise<void>((resolve) => {
    answerName = resolve;
  });
  faults.push({ path: 'pinyin.read', until });
  return answerName;
}

test('goods that are saved right after they were renamed get the short code of the new name', async () => {
  const { saved, backOffice } = await open('东北大米', '编辑');
  const answerName = holdShortCode(backOffice);
  await type('商品名称', '有机香米');
  fireEvent.blur(await field('商品名称'));
  await save();
  await screen.findByText('请稍等');
  answerName();
  await screen.findByText('操作成功');
  expect(saved()).toMatchObject({ pinyin: 'YJXM', item_specs: [{ spec_name: '有机香米', spec_pinyin: 'YJXM' }] });
});

test('prices follow each other on the way to every price list', async () => {
  const { saved, goods, backOffice } = await open('东北大米', '编辑');
  // The short code of the name arrives while the other prices are open.
  const answerName = holdShortCode(backOffice);
  await type('商品名称', '有机香米');
  fireEvent.blur(await field('商品名称'));
  await type('进货价', '8');
  await type('标准售价', '16');
  expect((await field('毛利率%(标准售价按进货价)')).value).toBe('50');
  await type('毛利率%(标准售价按进货价)', '20');
  expect((await field('标准售价')).value).toBe('10');
  await type('配送价', '9');
  await press('其他价格');
  await arriveAt(at('other-prices'));
  await type('售价2', '9.5');
  await type('批发价3', '8.8');
  answerName();
  await waitFor(async () => expect((await field('速记码')).value).toBe('YJXM'));
  await pressButton('完成');
  await arriveAt(at('edit'));
  // Another user changes the same goods.
  const [main] = saved().item_specs!;
  const theirs = { made_in: '吉林', item_specs: [{ ...main!, item_grade_level3_price: 9.2 }] };
  backOffice.world.kept.set(`company goods/${goods.itemNum}`, { ...saved(), ...theirs });
  await save();
  await screen.findByText('操作成功');
  expect(saved()).toMatchObject({
    made_in: '吉林',
    item_cost_price: 8,
    item_transfer_price: 9,
    item_transfer_gross: 0.125,
    item_level3_wholesale: 8.8,
    item_in_tax: 0.09,
    pinyin: 'YJXM',
    item_specs: [
      {
        item_grade_regular_price: 10,
        item_grade_level2_price: 9.5,
        item_grade_level3_price: 9.2,
        spec_pinyin: 'YJXM',
      },
    ],
  });
});

test('a price that a colleague has changed since is replaced only after a question, which names it', async () => {
  const { saved, goods, backOffice } = await open('东北大米', '编辑');
  await type('标准售价', '16');
  const [main] = saved().item_specs!;
  const theirs = { item_cost_price: 3, item_specs: [{ ...main!, item_grade_regular_price: 15 }] };
  backOffice.world.kept.set(`company goods/${goods.itemNum}`, { ...saved(), ...theirs });
  await save();
  const question = await screen.findByText(/^您打开后，以下内容已在别处修改/);
  const dialog = question.closest<HTMLElement>('[role=alertdialog]')!;
  expect(
    within(dialog)
      .getAllByText(/现为/)
      .map(({ textContent }) => textContent),
  ).toEqual([`标准售价：现为¥15.00/${goods.itemUnit}，保留您的修改则为¥16.00/${goods.itemUnit}`]);
  await answer(/^您打开后，以下内容已在别处修改/);
  await screen.findByText('操作成功');
  expect(saved()).toMatchObject({ item_cost_price: 3, item_specs: [{ item_grade_regular_price: 16 }] });
});

test('what is typed while a record is saved stays', async () => {
  const { saved, backOffice } = await open('东北大米', '编辑');
  let reply = () => {};
  const until = new Promise<void>((resolve) => {
    reply = resolve;
  });
  backOffice.faults.push({ path: 'item.update', until, times: 1 });
  await type('商品名称', '有机香米');
  await save();
  await screen.findByText('请稍等');
  await type('产地', '黑龙江');
  await act(async () => reply());
  await screen.findByText('操作成功');
  expect(saved()).toMatchObject({ item_name: '有机香米', pinyin: 'YJXM' });
  expect([(await field('产地')).value, (await field('速记码')).value]).toEqual(['黑龙江', 'YJXM']);
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '取消');
  await save();
  await waitFor(() => expect(saved()).toMatchObject({ made_in: '黑龙江' }));
  await waitFor(() => expect(screen.queryByText('请稍等')).toBeNull());
  await pressButton('返回');
  await arriveAt('vio/goods-info/search');
});

test('a record that says nothing about most things can be read and edited', async () => {
  const state = company();
  const { unmount, goods, backOffice } = await open('东北大米', undefined, { state });
  const record = companyProduct(backOffice.world, goods.itemNum);
  const bare = Object.fromEntries(Object.keys(record).map((name) => [name, null]));
  const known = { item_num: goods.itemNum, item_name: '糙米', item_specs: [{ spec_num: 1, scene_list: null }] };
  backOffice.world.kept.set(`company goods/${goods.itemNum}`, { ...bare, ...known });
  await press('功能');
  await press('编辑');
  await arriveAt(at('edit'));
  expect((await field('商品名称')).value).toBe('糙米');
  expect((await field('进项税率%')).value).toBe('');
  await pressButton('确定');
  await answer(/^请输入规格换算率$/);
  unmount();
});

test('who lacks a right sees no price of the kind, and may not edit', async () => {
  const rights = baseRights.filter((name) => !/进货价-查询|基础商品档案-编辑|新增/.test(name));
  const { unmount, goods } = await open('东北大米', undefined, { state: company(rights) });
  await screen.findByText(`¥${unitPriceText(goods.itemTransferPrice)}/${goods.itemUnit}`);
  expect(screen.queryByText('进货价')).toBeNull();
  expect(screen.queryByText('功能')).toBeNull();
  unmount();
  await open('东北大米', '编辑', { state: company(rights) });
  await screen.findByText('配送价');
  expect(screen.queryByText('进货价')).toBeNull();
  expect(screen.queryByRole('button', { name: '确定' })).toBeNull();
});

const NEW = { item: { ...plainProduct(), item_name: '冰糖心苹果', unit_name: '公斤' }, settingParams: SETTINGS };

test('new goods take the codes of their category; what they collide with is listed, and mended', async () => {
  const categories = [{ id: 20, category_code: '07', category_name: '休闲食品' }];
  const { backOffice } = await renderApp(at('edit'), {
    params: { ...NEW, productCategories: categories },
    state: company(),
  });
  await waitFor(async () => expect((await field('商品代码')).value).toMatch(/^07\d+/));
  const [taken] = backOffice.world.goods;
  await type('商品代码', taken!.itemCode);
  await save();
  await answer('商品名称/代码与如下商品重复，请修改后保存！', '查看详情');
  await arriveAt(at('repeat-code-name'));
  await screen.findByText(taken!.itemName);
  await pressButton('返回');
  await arriveAt(at('edit'));
  await type('商品代码', '0799');
  await save();
  await arriveAt(at('result'));
  const made = backOffice.world.goods.at(-1)!;
  expect(made).toMatchObject({ itemName: '冰糖心苹果', itemCode: '0799', itemCategoryCode: '07' });
  expect(companyProduct(backOffice.world, made.itemNum).item_specs).toMatchObject([
    { spec_name: '冰糖心苹果', spec_code: '0799', scene_list: ['OFFLINE'] },
  ]);
});

test('codes that arrive while somebody looks at the specs of new goods stay', async () => {
  const backOffice = createBackOffice();
  let generate = () => {};
  const until = new Promise<void>((resolve) => {
    generate = resolve;
  });
  backOffice.faults.push({ path: 'item.code.generate', until, times: 1 });
  const box: ItemSpec = { spec_name: '箱装', spec_unit_name: '箱', convert_rate: 12, scene_list: ['WHOLESALE'] };
  const item = { ...NEW.item, item_spec_list: [...NEW.item.item_spec_list!, box] };
  const productCategories = [{ id: 20, category_code: '07', category_name: '休闲食品' }];
  await renderApp(at('edit'), { params: { ...NEW, item, productCategories }, state: company(), backOffice });
  await press('规格明细');
  await arriveAt(at('product-spec-list'));
  await act(async () => generate());
  await waitFor(async () => expect((await field('商品代码')).value).toMatch(/^07/));
  await pressButton('确定');
  await arriveAt(at('edit'));
  await save();
  await arriveAt(at('result'));
  const made = companyProduct(backOffice.world, backOffice.world.goods.at(-1)!.itemNum);
  expect(made.item_specs!.map(({ spec_code }) => spec_code)).toEqual([
    expect.stringMatching(/^07/),
    expect.stringMatching(/^07/),
  ]);
});

test('new goods whose first save lost its reply are changed by the next one', async () => {
  const { backOffice } = await renderApp(at('edit'), { params: NEW, state: company() });
  // Keyboards add a blank after a word.
  await type('商品名称', `${NEW.item.item_name} `);
  await type('商品代码', '0798');
  backOffice.faults.push({ path: 'item.create', drop: 'reply', times: 1 });
  await save();
  await answer(/网络/);
  await type('商品代码', '0799');
  await save();
  await arriveAt(at('result'));
  const { goods } = backOffice.world;
  expect(goods.filter(({ itemName }) => itemName === NEW.item.item_name)).toMatchObject([{ itemCode: '0799' }]);
  expect(companyProduct(backOffice.world, goods.at(-1)!.itemNum).item_specs).toHaveLength(1);
});

test('a barcode fills in new goods from the register, unless other goods have it', async () => {
  const { backOffice } = await renderApp(at('edit'), {
    params: { ...NEW, item: { ...NEW.item, item_name: '' } },
    state: company(),
  });
  const scan = async (code: string) => {
    await type('条码', code);
    fireEvent.blur(await field('条码'));
  };
  const [holder] = backOffice.world.goods;
  const unpriced = (await field('标准售价')).value;
  await scan(holder!.itemBarcode!);
  await answer(`已存在相同商品条码的商品【${holder!.itemName}】`);
  await scan('6901234567892');
  await waitFor(async () => expect((await field('商品名称')).value).toBe('晨光鲜牛奶'));
  expect((await field('标准售价')).value).toBe('18.8');
  await screen.findByText('晨光');
  await waitFor(async () => expect((await field('速记码')).value).toMatch(/^C/));
  // The category changes the code, but keeps the scanned barcode.
  await press('类别');
  await arriveAt(at('categories'));
  await press(/柑橘/);
  await waitFor(async () => expect((await field('商品代码')).value).toMatch(/^0102/));
  expect((await field('条码')).value).toBe('6901234567892');
  // The price was that of the goods that were scanned first.
  const reply = { code: 0, result: { goods_name: '低脂牛奶' } };
  backOffice.faults.push({ path: 'barcode.property.read', reply, times: 1 });
  await scan('6907654321098');
  await waitFor(async () => expect((await field('商品名称')).value).toBe('低脂牛奶'));
  expect((await field('标准售价')).value).toBe(unpriced);
});

test('a scan finds the whole record of a product; a tap takes the row', async () => {
  const onSelect = jest.fn();
  const { backOffice, unmount } = await renderApp(at('search-product'), {
    params: { onSelect },
    below: ['vio/goods-info/search'],
  });
  const [, apple] = backOffice.world.goods;
  await screen.findAllByText(apple!.itemName);
  deviceEvents.emit('onScanSuccess', apple!.itemBarcode!);
  await waitFor(() => expect(onSelect).toHaveBeenCalledWith(expect.objectContaining({ item_num: apple!.itemNum })));
  await arriveAt('vio/goods-info/search');
  unmount();
});
