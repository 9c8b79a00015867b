import { fireEvent, screen, waitFor } from '@testing-library/react';
import { chooseFromAlbum } from '#/devices/pictures/takeFiles';
import { LICENSE_RETAIL } from '#/services/platform/appConstants';
import type { ProductSettingParams } from '#/trade/goods/company/companyGoods';
import { plainProduct } from '#/trade/goods/company/openProduct';
import { type NewProductApplication, PosItemStatus } from '#/trade/goods/companyApplication/application';
import { SETTINGS } from '#backoffice/areas/companyGoods';
import { createBackOffice } from '#backoffice/backOffice';
import { baseRights } from '#backoffice/seed/baseRights';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

jest.mock('#/devices/pictures/takeFiles', () => ({ takePhoto: jest.fn(), chooseFromAlbum: jest.fn() }));
// Browsers read a chosen file by its address.
beforeAll(() =>
  Object.assign(globalThis, { fetch: async () => ({ ok: true, blob: async () => new Blob(['picture']) }) }),
);

const at = (name: string) => `setting-center/new-product-application/${name}` as const;
const LOCK = 'operator/ITEM_APPLY:{15}';

const company = (...lost: string[]) => ({
  unionUser: {
    id: 8,
    name: '陈晨',
    company: { id: 9, name: '', new_interface_flag: true },
    auth: { BASE: new Set(baseRights.filter((right) => !lost.some((end) => right.endsWith(end)))) },
  },
});
const field = async (name: string) => (await screen.findAllByLabelText<HTMLInputElement>(name)).at(-1)!;
const type = async (name: string, text: string) =>
  void fireEvent.change(await field(name), { target: { value: text } });

interface Opening {
  lost?: string[];
  settings?: ProductSettingParams;
}

/** Opens the first pending application as its auditor. */
async function open({ lost = [], settings }: Opening = {}) {
  const backOffice = createBackOffice();
  backOffice.world.kept.set('goods settings', { ...SETTINGS, ...settings });
  const app = await renderApp(at('list'), {
    backOffice,
    state: company(...lost),
    user: { branchProduct: LICENSE_RETAIL },
  });
  await press('阳光玫瑰葡萄');
  await arriveAt(at('edit'));
  const sent = (call: string) => app.requests.filter(({ path }) => path.endsWith(call));
  const stored = () =>
    (backOffice.world.kept.get('new goods applications') as NewProductApplication[]).find(
      ({ apply_id }) => apply_id === 15,
    );
  return { ...app, sent, stored };
}

const submit = async (name: string, question: string) => {
  await pressButton(name);
  await answer(question);
};
const save = () => submit('保存', '请确认是否保存商品?');
const pass = () => submit('审核', '请确认是否审核商品?');

test('a saved application stays open, and its pictures are sent once', async () => {
  jest.mocked(chooseFromAlbum).mockResolvedValue([{ path: 'blob:a', size: 1, width: 4, height: 3, mime: 'image/png' }]);
  const { backOffice, sent, stored } = await open();
  await press('上传照片');
  await pressButton('添加图片');
  await press('从相册中选择');
  await screen.findByRole('button', { name: '查看第2张' });
  await pressButton('确定');
  await arriveAt(at('edit'));
  backOffice.faults.push({ path: 'update.new', reply: { code: 1, msg: '服务繁忙' }, times: 1 });
  await save();
  await answer('服务繁忙');
  await save();
  await screen.findByText('操作成功');
  expect(stored()).toMatchObject({ material_libraries: [{}, {}] });

  await type('规格', '一级');
  await save();
  await waitFor(() => expect(stored()).toMatchObject({ spec: '一级', material_libraries: [{}, {}] }));
  expect(sent('material.upload')).toHaveLength(1);
  await waitFor(() => expect(screen.queryByText('提交中')).toBeNull());

  await type('规格', '二级');
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '退出');
  await arriveAt(at('list'));
  await waitFor(() => expect(backOffice.world.locks.has(LOCK)).toBe(false));
});

test('a pass that meets a taken code goes on with a new one', async () => {
  const { backOffice, stored } = await open();
  const [taken] = backOffice.world.goods;
  await type('商品代码', taken!.itemCode);
  await pass();
  await answer(`商品代码重复[${taken!.itemCode}]，是否按代码规则重新生成`);
  await arriveAt(at('result'));
  expect(backOffice.world.goods.at(-1)).toMatchObject({ itemName: '阳光玫瑰葡萄' });
  // Head office has approved the application, which still belongs to the shop.
  expect(stored()).toMatchObject({ apply_positem_state_code: PosItemStatus.PASS, branch_num: 11 });
  await waitFor(() => expect(backOffice.world.locks.has(LOCK)).toBe(false));
  await press('继续操作');
  await screen.findByText('低糖燕麦片');
  expect(screen.queryByText('阳光玫瑰葡萄')).toBeNull();
});

test('without rules for codes the auditor mends them; a shared barcode is asked about', async () => {
  const { backOffice, sent } = await open({ settings: { bar_unique_check: false, item_code_generator_enable: false } });
  const [taken] = backOffice.world.goods;
  await type('商品代码', taken!.itemCode);
  await type('条码', taken!.itemBarcode!);
  const question = `商品条码【${taken!.itemBarcode}】已存在，是否继续审核？`;
  await pressButton('审核');
  await answer(question, '取消');
  await submit('审核', question);
  await answer('请确认是否审核商品?');
  await answer(`商品代码[${taken!.itemCode}]已存在，请修改后审核！`);
  expect(sent('pass.new')).toHaveLength(1);
  await type('商品代码', '8899');
  await submit('审核', question);
  await answer('请确认是否审核商品?');
  await arriveAt(at('result'));
});

test('goods are made once, also when the reply to the pass was lost', async () => {
  const { backOffice, sent, stored } = await open();
  const before = backOffice.world.goods.length;
  backOffice.faults.push({ path: 'pass.new', drop: 'reply', times: 1 });
  await pass();
  await arriveAt(at('result'));
  // Head office has approved the application, which still belongs to the shop.
  expect(stored()).toMatchObject({ apply_positem_state_code: PosItemStatus.PASS, branch_num: 11 });
  expect(sent('pass.new')).toHaveLength(1);
  expect(backOffice.world.goods).toHaveLength(before + 1);
});

test('a rejection needs a reason', async () => {
  const { backOffice, sent, stored } = await open();
  await submit('驳回', '请确认是否驳回商品?');
  await pressButton('确定');
  await answer('请输入原因');
  expect(sent('reject.new')).toHaveLength(0);
  backOffice.faults.push({ path: 'reject.new', reply: { code: 1, msg: '服务繁忙' }, times: 1 });
  await user.type(await screen.findByPlaceholderText('请输入原因'), '已有同类商品');
  await pressButton('确定');
  await answer('服务繁忙');
  // The typed text stays.
  await submit('驳回', '请确认是否驳回商品?');
  await screen.findByDisplayValue('已有同类商品');
  await pressButton('确定');
  await arriveAt(at('result'));
  expect(stored()).toMatchObject({ apply_positem_state_code: PosItemStatus.FAILED, memo: '已有同类商品' });
});

const NEW = {
  item: { ...plainProduct(), item_num: undefined, item_name: '冰糖心苹果', apply_positem_state_code: 1 },
  settingParams: SETTINGS,
  requestTemplates: [],
};

test('a new application is made once, also when the reply was lost', async () => {
  const { backOffice, requests } = await renderApp(at('edit'), {
    params: NEW,
    below: [at('before-create')],
    state: company(),
  });
  const sent = (call: string) => requests.filter(({ path }) => path.endsWith(call));
  expect(screen.queryByRole('button', { name: '审核' })).toBeNull();
  await type('有效天数', '5');
  await type('长', '30.5');
  await pressButton('保存模板');
  await answer('保存模板?');
  await screen.findByText('模板保存成功');
  expect(sent('template.save')[0]!.body).toMatchObject({
    valid_period: 5,
    company_user_id: 8,
    pos_item_area_dto: { pos_item_area_length: 30.5, pos_item_area_width: 0 },
  });

  backOffice.faults.push({ path: 'create.new', drop: 'reply', times: 1 });
  await save();
  await answer(/网络/);
  await type('有效天数', '6');
  await save();
  await arriveAt(at('before-create'));
  const made = backOffice.world.kept.get('new goods applications') as NewProductApplication[];
  expect(made.filter(({ item_name }) => item_name === NEW.item.item_name)).toMatchObject([{ valid_period: 6 }]);
});

test('goods like those of a type that is offered no more keep it, and say how they are costed', async () => {
  const item = { ...NEW.item, item_type: 'COMPONENT' as const };
  const settingParams = { ...SETTINGS, component_enable: false };
  await renderApp(at('edit'), { params: { ...NEW, item, settingParams }, state: company() });
  await screen.findByRole('button', { name: /^商品类型.*成分商品$/ });
  await screen.findByRole('button', { name: /^成本核算方式.*加权平均法$/ });
});

test('rights and state decide what can be done, and which prices are seen', async () => {
  const buttons = () =>
    ['保存模板', '驳回', '审核详情', '审核', '保存'].filter((name) => screen.queryByRole('button', { name }));
  const { unmount } = await open({ lost: ['新品申请-审核', '新品申请进货价-查询'] });
  expect(buttons()).toEqual(['保存模板', '保存']);
  await screen.findByText('配送价');
  expect(screen.queryByText('进货价')).toBeNull();
  unmount();

  const auditor = await open({ lost: ['新品申请-编辑'] });
  expect(buttons()).toEqual(['驳回', '审核']);
  expect((await field('商品名称')).readOnly).toBe(false);
  await pressButton('返回');
  await arriveAt(at('list'));
  await press('审核未通过');
  await press('进口矿泉水');
  await arriveAt(at('edit'));
  expect(buttons()).toEqual(['审核详情']);
  expect(screen.queryByLabelText('商品名称')).toBeNull();
  await press('其他价格');
  await screen.findByText('批发价2');
  expect(screen.queryByRole('button', { name: '完成' })).toBeNull();
  await pressButton('返回');
  await arriveAt(at('edit'));
  await pressButton('审核详情');
  await screen.findByText('陈晨');
  auditor.unmount();

  // At companies on the older interface, privileges decide.
  await renderApp(at('list'), { user: { privileges: ['新品申请编辑', '商品档案零售价查询'] } });
  await press('阳光玫瑰葡萄');
  await arriveAt(at('edit'));
  expect(buttons()).toEqual(['保存模板', '保存']);
  await screen.findByText('标准售价');
  expect(screen.queryByText('进货价')).toBeNull();
});
