import AsyncStorage from '@react-native-async-storage/async-storage';
import { getImages } from '#/services/documents/images';
import {
  getItemByBarCode,
  getItemInventories,
  getItemsByCategory,
  getItemsByField,
} from '#/services/goods/goodsService';
import { intercept } from '#/services/http/accessToken';
import { request, setRequestsUrl } from '#/services/http/httpClient';
import { signature } from '#/services/http/signature';
import { setTransport } from '#/services/http/wire';
import { setEnv } from '#/services/platform/appEnvironment';
import { BASIC_TOKEN, REQUEST_SIGNER_KEY, TEST_REQUEST_SIGNER_KEY } from '#/services/platform/buildConfig';
import { getAccessTokenExpires, updateToken } from '#/services/session/login';
import { dispatch } from '#/services/session/session';
import { getApp, oauthToken, signInUser } from '#/services/user/signIn';
import { getGoodsSuppliers } from '#/trade/goods/search/goodsQueryService';
import type { StockRow } from '#/trade/stock/stockQuery';
import type { Fields } from '#backoffice/documents';
import { bindPlainSession } from '#test/wire';
import { type BackOffice, createBackOffice } from './backOffice';
import { setBranchPrice } from './branchPrices';
import { complete } from './documentFields';
import { fixedFields, type KnownFields, refusedFields, unknownFields } from './fields';
import type { MallOrder } from './seed/mallOrders';

let backOffice: BackOffice;
intercept(request);

const credentials = {
  grant_type: 'password',
  username: '13800000000',
  password: 'demo1234',
  company_id: '10001',
  login_type: 'STORE',
};

beforeEach(async () => {
  await AsyncStorage.clear();
  backOffice = createBackOffice();
  setTransport(backOffice.handle);
  bindPlainSession();
  const env = await getApp('10001', 'CN');
  setEnv(env);
  setRequestsUrl(env);
});

const signIn = async (username = credentials.username) =>
  dispatch(updateToken(await oauthToken({ ...credentials, username })));

test('the app’s own calls walk from the book code to goods', async () => {
  await expect(getItemsByField('苹果')).rejects.toThrow();
  await signIn();
  const user = await signInUser({ bookCode: '10001', type: 1, token: '' });
  expect(user).toMatchObject({ branchNum: 99, userName: '陈晨' });
  expect(user.branchs).toHaveLength(5);

  const [apple] = await getItemsByField('红富士', { branchNum: 11, limit: 5 }, 'itemRegularPrice');
  expect(apple).toMatchObject({ itemNum: 1001, itemUnit: '公斤', itemRegularPrice: expect.any(Number) });
  expect(apple).not.toHaveProperty('itemCostPrice');
  expect(await getItemsByCategory('010101,010102', { branchNum: 11, limit: 100 })).toHaveLength(20);
  const milk = backOffice.world.goods.find(({ itemUnit }) => itemUnit === '盒')!;
  expect((await getItemByBarCode(milk.itemBarcodes!.split(',')[1]!))[0]?.itemNum).toBe(milk.itemNum);
});

test.each([
  ['a wrong password', () => oauthToken({ ...credentials, password: 'x' }), '用户名或密码错误'],
  [
    'a refresh token used twice',
    async () => {
      const { refresh_token } = await oauthToken(credentials);
      await oauthToken({ grant_type: 'refresh_token', refresh_token });
      await oauthToken({ grant_type: 'refresh_token', refresh_token });
    },
    '登录已过期',
  ],
  ['an account set that doesn’t exist', () => getApp('404', 'CN'), '账套号404错误'],
])('it refuses %s', async (_, attempt, message) => {
  await expect(attempt()).rejects.toThrow(message);
});

test('it refuses a path that nobody serves and a field that a call doesn’t know: plainly to users, in full to the log', async () => {
  const log = jest.spyOn(console, 'error').mockImplementation(() => {});
  await signIn();
  await expect(request.get('/vireon-center/v2/nowhere')).rejects.toThrow('系统繁忙，请稍后再试');
  expect(log).toHaveBeenLastCalledWith(expect.stringContaining('GET /vireon-center/v2/nowhere is unknown'));

  // An unknown field also fails the test that sent it, so it is removed below.
  const asked = '/vireon-center/v2/basic/branch/findByCenter';
  await expect(request.get(asked, { params: { branchNum: 2, queryWrod: '店' } })).rejects.toThrow(
    '系统繁忙，请稍后再试',
  );
  expect(refusedFields.splice(0)).toEqual([`GET ${asked} doesn't know the field queryWrod`]);

  const known = ['orderFid', { details: ['itemNum'] }];
  const lines = [{ itemNum: 1, itemQtty: 2 }, { itemQtty: 3 }];
  expect(unknownFields({ orderFid: 'MO1', details: lines }, known)).toEqual(['details.itemQtty']);
});

test('a field that always has the same value is refused with another one, and answers needn’t look at it', () => {
  const known: KnownFields = [
    'state',
    'dateType=审核时间',
    { orders: ['property=time', 'direction=DESC'] },
    { lines: ['a=1', 'b'] },
  ];
  const sent = { state: 2, dateType: '审核时间', orders: [{ property: 'time', direction: 'DESC' }], lines: [{ b: 3 }] };
  expect(unknownFields(sent, known)).toEqual([]);
  expect(unknownFields({ ...sent, dateType: '制单时间' }, known)).toEqual(['dateType=制单时间']);
  expect(fixedFields(known)).toEqual(['dateType', 'orders']);
});

/** The headers of a correctly signed request. Tests change them. */
const signed = (key: string) => {
  const timestamp = String(Date.now());
  return { 'x-sign-timestamp': timestamp, 'x-sign-nonce': '1f', 'x-sign': signature(timestamp, '1f', key) };
};
const send = async (url: string, headers: Record<string, string>, body?: string) => {
  const { status, text } = await backOffice.handle({ method: body ? 'POST' : 'GET', url, headers, body });
  return { status, ...JSON.parse(text) };
};

test('it asks for a signature, a known client and a token, in that order', async () => {
  const branches = '/vireon-center/v2/basic/branch/findAll';
  expect(await send(branches, {})).toMatchObject({ status: 403, msg: '签名错误' });
  expect(await send(branches, signed('somebody else’s'))).toMatchObject({ status: 403 });
  expect(await send(branches, { ...signed(REQUEST_SIGNER_KEY), Authorization: 'Bearer x' })).toMatchObject({
    status: 401,
  });
  const form = 'grant_type=password&username=13800000000&password=demo1234&company_id=10001&login_type=STORE';
  const token = (client: string) =>
    send('/user-center-v2/oauth/token', { ...signed(TEST_REQUEST_SIGNER_KEY), Authorization: client }, form);
  expect(await token('Basic x')).toMatchObject({ status: 401, msg: '客户端认证失败' });
  expect(await token(`Basic ${BASIC_TOKEN}`)).toMatchObject({ status: 200, access_token: expect.any(String) });
  expect(await send('/out/apiBookProxyOut/getBookConfig/10001', {})).toMatchObject({ code: 403, msg: '签名错误' });
});

test('a token ends when it says so', async () => {
  let now = Date.now();
  backOffice = createBackOffice({ now: () => now });
  const { access_token } = backOffice.world.tokens.issue(backOffice.world.accounts[0]!);
  expect(backOffice.world.tokens.whoHas(access_token)?.name).toBe('陈晨');
  now = getAccessTokenExpires(access_token) + 1;
  expect(backOffice.world.tokens.whoHas(access_token)).toBeUndefined();
});

test('who works for one shop sees that shop’s stock and documents', async () => {
  await signIn('13800000001');
  const stockAt = (branchNum: number) => getItemInventories({ itemNums: [1001], branchNum });
  await expect(stockAt(11)).resolves.toHaveLength(1);
  await expect(stockAt(12)).rejects.toThrow('您没有该门店的权限');

  const orders = backOffice.world.documents('transferOut').find({ limit: 1000 });
  const asked = '/vireon-center/v2/chain/transferOutOrder';
  const isOwn = ({ branchNum, outBranchNum }: Fields) => [branchNum, outBranchNum].includes(11);
  const found = await request.post<{ content: Fields[] }>(`${asked}/find`, { limit: 1000 });
  expect(found.data.content).toHaveLength(orders.filter(isOwn).length);
  expect(found.data.content.every(isOwn)).toBe(true);
  const foreign = orders.find((order) => !isOwn(order))!;
  await expect(request.get(`${asked}/read/${foreign.orderFid}`)).rejects.toThrow('您没有该门店的权限');
  const takenOver = { orderFid: foreign.orderFid, branchNum: 11, orderMemo: 'x' };
  await expect(request.post(`${asked}/saveOrUpdate`, takenOver)).rejects.toThrow('您没有该门店的权限');
});

test('a shop changes no other shop, and sees the mall orders of its own store', async () => {
  await signIn('13800000005');
  const save = (id: number) => request.post('/user-center-v2/quorix.user.branch.save', { id, phone: '0571' });
  await save(911);
  await expect(save(912)).rejects.toThrow('您没有该门店的权限');
  const asked = '/zorvane-server-v2/quorix.zorvane.business.saleorder.page';
  const found = await request.post<{ result: { content: MallOrder[] } }>(asked, { page_number: 1, page_size: 100 });
  expect(new Set(found.data.result.content.map(({ pick_branch_id }) => pick_branch_id))).toEqual(new Set([911]));
  const repriced = (...branches: number[]) => ({
    ...{ branches, type: 'MODIFY', effective_type: 'IMMEDIATE', scopes: ['STD_PRICE'] },
    details: [{ variant_id: 10031, std_price: 1 }],
  });
  const reprice = '/zorvane-server-v2/quorix.zorvane.business.productvariantbranchorder.save';
  await request.post(reprice, repriced(911));
  await expect(request.post(reprice, repriced(911, 912))).rejects.toThrow('您没有该门店的权限');

  const adjusted = (applied_branch: number[]) =>
    request.post('/vireon-retail/quorix.retail.business.priceadjustment.save', {
      ...{ branch_num: 11, applied_branch, level: ['LEVEL_1'], effective_date: '2026-12-25 00:00:00' },
      details: [{ pos_variant_num: { item_num: 1001 }, regular_price: 9 }],
    });
  await adjusted([11]);
  const [order] = backOffice.world.documents('request').find({ branchNum: 12, orderState: 1 });
  const confirmed = { orderFids: [order!.orderFid], operator: '小周', removedDetails: [] };
  const confirming = request.post('/vireon-center/v2/chain/requestOrder/batchAudit', confirmed);
  await expect(confirming).rejects.toThrow('您没有该门店的权限');
  // An empty list means all branches.
  for (const others of [[11, 12], []]) await expect(adjusted(others)).rejects.toThrow('您没有该门店的权限');
});

test.each([
  ['已发货', 'SHIPPED'],
  ['已提货', 'COMPLETE'],
  ['已部分退款', 'PAID'],
])('a mall order with goods %s is %s once the others are refunded', async (item_state_desc, state) => {
  await signIn();
  const order = backOffice.world.mallOrders.find(
    ({ sale_order_state, sale_order_detail_dtos: lines }) => sale_order_state === 'PAID' && lines.length === 2,
  )!;
  const [first, last] = order.sale_order_detail_dtos;
  Object.assign(first!, { item_state_desc });
  await request.post('/zorvane-server-v2/quorix.zorvane.business.refundorder.create', {
    ...{ order_id: order.id, reason: '商品缺货' },
    refund_order_detail_saves: [{ order_detail_num: last!.detail_num, amount: last!.amount }],
  });
  expect(order.sale_order_state).toBe(state);
});

test('stock is counted in the unit that is asked for', async () => {
  await signIn();
  const stockIn = async (itemUnit: string) => {
    const asked = { itemUnit, storehouseNums: [21], itemNums: [1001] };
    const { data } = await request.post<{ content: StockRow[] }>('/vireon-center/v2/inventory/findInventory', asked);
    return data.content.find(({ itemNum }) => itemNum === 1001)!;
  };
  const [whole, boxes] = [await stockIn('基本单位'), await stockIn('库存单位')];
  expect(boxes.itemRate).toBeGreaterThan(1);
  expect(boxes.inventoryUseAmount * boxes.itemRate).toBeCloseTo(whole.inventoryUseAmount);
});

test('stock is worth what each shop asks for it', async () => {
  await signIn();
  const worthAt = async (...branchNums: number[]) => {
    const asked = { itemUnit: '基本单位', branchNums, itemNums: [1001] };
    const { data } = await request.post<{ content: StockRow[] }>('/vireon-center/v2/inventory/findInventory', asked);
    return data.content[0]!;
  };
  const elsewhere = await worthAt(12);
  setBranchPrice(backOffice.world, { branchNum: 11, itemNum: 1001, level: 'LEVEL_1', price: 5 });
  const { inventoryAmount, inventorySaleMoney } = await worthAt(11);
  expect(inventorySaleMoney).toBeCloseTo(5 * inventoryAmount);
  expect((await worthAt(11, 12)).inventorySaleMoney).toBeCloseTo(inventorySaleMoney! + elsewhere.inventorySaleMoney!);
});

test('the latest purchase of a product is that of its last receipt', async () => {
  await signIn();
  const { world } = backOffice;
  const details = [{ itemNum: 1013, itemQty: 10, itemUseQty: 1, itemUseRate: 10, itemPrice: 4.2, itemUsePrice: 42 }];
  const receipt = complete({ branchNum: 11, storehouseNum: 111, supplierNum: 101, details }, world);
  const { orderAuditTime } = world.documents('receive').save(receipt, { creator: '小林', auditor: '小周' });
  expect(await getGoodsSuppliers({ itemNum: 1013, branchNums: 11, offset: 0, limit: 9 })).toEqual([
    expect.objectContaining({ storeItemSupplierLastestPrice: 4.2, storeItemSupplierLastestTime: orderAuditTime }),
  ]);
});

test('each filter of the stock query leaves out some goods', async () => {
  await signIn();
  const found = async (filter: object) => {
    const asked = { itemUnit: '库存单位', branchNums: [11], limit: 1000, ...filter };
    const { data } = await request.post<{ content?: object[] }>('/vireon-center/v2/inventory/findInventory', asked);
    return data.content?.length ?? 0;
  };
  const all = await found({});
  const filters = [
    { itemCategorys: ['04'] },
    { itemDepartments: ['食百部'] },
    { itemBrands: ['晨光'] },
    { supplierNums: [101] },
    { itemLabelNums: '1' },
    { itemMethod: '代销' },
    { showSaleCeaseItem: false },
    { itemNums: [1001] },
    { var: '苹果' },
  ];
  for (const filter of filters) expect([filter, (await found(filter)) < all]).toEqual([filter, true]);
});

test('a purchase order has arrived once its gifts have', async () => {
  await signIn();
  const orders = backOffice.world.documents('purchase');
  const line = { itemNum: 1001, itemQty: 10, itemUseQty: 10, orderDetailNum: 1 };
  const ordered = { branchNum: 2, supplierNum: 101, storehouseNum: 21, details: [{ ...line, itemPresentQty: 2 }] };
  const { orderFid: purchaseOrderFid } = orders.save(ordered, { auditor: '陈晨' });
  const receive = async (itemQty: number, itemPresentQty: number) => {
    const details = [{ ...line, itemQty, itemUseQty: itemQty, itemPresentQty }];
    const receipt = { ...ordered, purchaseOrderFid, details, isAudit: true };
    await request.post('/vireon-center/v2/purchase/receiveOrder/saveOrUpdate', receipt);
    return orders.read(purchaseOrderFid).receiveState;
  };
  expect([await receive(10, 1), await receive(0, 1)]).toEqual(['部分收货', '收货完成']);
});

test('goods arrive in their lot, from which they are returned', async () => {
  await signIn();
  const { stock, lots, goods } = backOffice.world;
  const { itemNum } = goods.find(({ itemCostMode }) => itemCostMode === '手工指定')!;
  const amounts = () => [
    stock.get(`21/${itemNum}`),
    lots.find((lot) => lot.storehouseNum === 21 && lot.itemNum === itemNum && lot.lotNumber === 'NEW')?.lotAmount,
  ];
  const [before] = amounts() as [number];
  const move = (path: string, itemQty: number) => {
    const details = [{ itemNum, itemQty, itemLotNumber: 'NEW' }];
    const document = { branchNum: 2, supplierNum: 102, storehouseNum: 21, isAudit: true, details };
    return request.post(`/vireon-center/v2/purchase/${path}`, document);
  };
  await move('receiveOrder/saveOrUpdate', 30);
  expect(amounts()).toEqual([before + 30, 30]);
  await move('returnOrder/audit', 10);
  expect(amounts()).toEqual([before + 20, 20]);
});

test('each line of a saved count has a number of its own, which new ones are sent without', async () => {
  await signIn();
  const counts = backOffice.world.documents('stockTaking');
  const count = async (orderUuid: string, itemNums: number[], orderFid = '') => {
    const details = itemNums.map((itemNum) => ({ itemNum, itemUseQty: 1, orderDetailNum: 0 }));
    const head = { orderUuid, orderFid, branchNum: 11, storehouseNum: 111, zpc: 1, pc: 1, finish: true };
    const { data } = await request.post<{ content: Fields[] }>('/vireon-center/v2/inventory/checkOrder/saveList', {
      ...head,
      details,
    });
    return data.content[0]!.orderFid;
  };
  const numbersOf = (orderFid: string) =>
    counts.read(orderFid).details.map(({ orderDetailNum }: Fields) => orderDetailNum);
  const orderFids = [await count('a', [1001, 1002]), await count('b', [1003, 1002])];
  expect(orderFids.map(numbersOf)).toEqual([
    [1, 2],
    [1, 2],
  ]);
  await request.post('/vireon-center/v2/inventory/checkOrder/merge', { orderFids });
  expect(numbersOf(counts.find({ branchNum: 11 })[0]!.orderFid)).toEqual([1, 2, 3]);
});

test('who may not see prices saves them as they are', async () => {
  await signIn('13800000001');
  const adjustments = backOffice.world.documents('adjustment');
  const { orderFid, details } = adjustments.save({ branchNum: 11, details: [{ itemNum: 1001, itemPrice: 3.5 }] });
  const saveWith = (change: object) =>
    request.post('/vireon-center/v2/inventory/adjustmentOrder/saveOrUpdate', {
      orderFid,
      details: [{ ...details[0], ...change }],
    });
  await saveWith({ itemUseQty: 2 });
  await expect(saveWith({ itemPrice: 0 })).rejects.toThrow('不能修改商品单价');
});

test('bodies and keys arrive as the app wrote them, whatever the wire looked like', async () => {
  await signIn();
  const form = { headers: { 'Content-Type': 'application/x-www-form-urlencoded' } };
  await request.post('/vireon-center/v2/basic/heartbeat', { ids: [1, 2], of: { a: 'b c' } }, form);
  expect(backOffice.requests.at(-1)!.body).toEqual({ ids: ['1', '2'], of: { a: 'b c' } });

  const whs = '/vireon-whs/quorix.whs.app';
  await request.post(`${whs}.weblog.save`, { companyRoleDTOList: [{ itemNum: 1 }] });
  expect(backOffice.requests.at(-1)!.body).toEqual({ companyRoleDTOList: [{ itemNum: 1 }] });
  const goods = { queryFields: '纯牛奶', extract: 'itemName,posImageDTOS', queryItemImage: true };
  const { data } = await request.post<{ result: object[] }>(`${whs}.item.findshort.queryfield`, goods);
  expect(data.result[0]).toMatchObject({ itemName: '纯牛奶200ml', posImageDTOS: [{ posImageId: expect.any(Number) }] });

  const address = 'data:image/png;base64,aGk=';
  const pictures = new FormData();
  pictures.append('kind', 'receive_image');
  pictures.append('refBill', 'PI1');
  for (const name of ['a.png', 'b.png']) pictures.append('posFile', new File(['hi'], name, { type: 'image/png' }));
  await request.post('/vireon-center/v2/basic/systemImageUploads', pictures);
  const stored = await getImages('receive_image', 'PI1');
  expect(stored.map(({ url }) => url)).toEqual([address, address]);
});

describe('documents', () => {
  const orders = () => backOffice.world.documents('transferOut');

  test('a save whose answer got lost is stored once, and its states allow only their own steps', () => {
    const before = orders().count;
    const sent = [{ branchNum: 11 }, { uuid: 'a', auditor: '陈晨' }] as const;
    const { orderFid } = orders().save(...sent);
    expect(orders().save(...sent).orderFid).toBe(orderFid);
    expect(orders().save({ branchNum: 12 }, { id: orderFid, uuid: 'a' })).toMatchObject({ branchNum: 11 });
    expect(orders().count).toBe(before + 1);
    expect(() => orders().save({ branchNum: 12 }, { id: orderFid, uuid: 'b' })).toThrow('单据已审核');
    expect(() => orders().audit(orderFid, '陈晨')).toThrow('单据状态已改变');
    expect(() => orders().remove(orderFid)).toThrow('单据已审核');
    expect(orders().void(orderFid)).toMatchObject({ orderState: 7, orderStateName: '作废' });
  });

  test('one that is being made can be changed by whoever made it, and no number is given twice', () => {
    const first = orders().save({ orderMemo: 'x' }, { uuid: 'a' });
    expect(orders().save({ orderMemo: 'y' }, { id: first.orderFid, uuid: 'a' }).orderMemo).toBe('y');
    orders().remove(first.orderFid);
    expect(orders().save({}).orderFid).not.toBe(first.orderFid);
    expect(() => orders().read(first.orderFid)).toThrow('不存在');
  });

  test('the last month is there, to be filtered and read page by page', () => {
    const all = orders().find({ limit: 1000, branchNum: 0, orderFid: '' });
    // Three a day, besides those that have brought what shops had ordered.
    expect(all.filter(({ requestFid }) => !requestFid)).toHaveLength(90);
    expect(orders().find({ offset: 20, limit: 20 })).toEqual(all.slice(20, 40));
    expect(all[0]!.orderCreateTime > all[89]!.orderCreateTime).toBe(true);

    const shops = orders().find({ branchNums: '11,12', orderState: 2, limit: 1000 });
    expect(new Set(shops.map(({ branchName }) => branchName))).toEqual(new Set(['人民路店', '湖滨店']));
    const money = shops.reduce((sum, { orderTotalMoney }) => sum + orderTotalMoney, 0);
    expect(shops[0]!.totalMoney).toBeCloseTo(money);

    const [line] = orders().read(all[5]!.orderFid).details;
    expect(orders().find({ itemNums: String(line.itemNum), limit: 1000 }).length).toBeLessThan(all.length);
  });
});

test('what users meet can be asked for', async () => {
  await signIn();
  backOffice.faults.push({ path: 'queryField', drop: 'reply', times: 1 }, { path: 'branch', status: 503 });
  await expect(getItemsByField('梨')).rejects.toThrow('网络连接异常');
  await expect(getItemsByField('梨')).resolves.not.toHaveLength(0);
  await expect(request.get('/vireon-center/v2/basic/branch/findAll')).rejects.toThrow('503');
});
