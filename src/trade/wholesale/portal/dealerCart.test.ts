import AsyncStorage from '@react-native-async-storage/async-storage';
import { dispatch, getSession, stateOf } from '#/services/session/session';
import { setUser } from '#/services/session/user';
import { wholesaleSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { initDealer, storageCart } from '#/trade/wholesale/portal/dealerCart';
import { createBackOffice } from '#backoffice/backOffice';
import { renderApp } from '#test/renderApp';

const KEY = 'wholesaleUserCart';

async function clientWith(stored: string, setting: object = {}) {
  const backOffice = createBackOffice();
  const app = await renderApp('dealer/home', {
    backOffice,
    user: { userType: 'WHOLESALEUSER', clientFid: 'C1' },
    state: { setting },
  });
  await AsyncStorage.setItem(KEY, stored);
  return app;
}
const quantities = () => stateOf(wholesaleSlice).order.details.map(({ itemNum, itemUseQty }) => [itemNum, itemUseQty]);

test('a client finds the cart again, within today’s limits, and it is kept as it changes', async () => {
  const { backOffice } = await clientWith('', { wholesaleOrderAmountUpper: 50, wholesaleOrderAmountLower: 2 });
  const [first, second] = backOffice.world.goods;
  const cart = [first!, second!].map(({ itemNum }, i) => ({
    itemNum,
    itemUseQty: i ? 1 : 80,
    itemUseRate: 1,
    itemUseUnit: '箱',
  }));
  await AsyncStorage.setItem(KEY, JSON.stringify([...cart, { itemNum: -1, itemUseQty: 3 }]));
  await initDealer();
  expect(quantities()).toEqual([
    [first!.itemNum, 50],
    [second!.itemNum, 2],
  ]);
  expect(stateOf(wholesaleSlice).order).toMatchObject({
    clientFid: 'C1',
    deadline: expect.stringContaining('23:59:59'),
  });
  await storageCart(stateOf(wholesaleSlice).order);
  expect(JSON.parse((await AsyncStorage.getItem(KEY))!)).toMatchObject([{ itemUseQty: 50 }, { itemUseQty: 2 }]);
});

test('a cart that changed just before a sign-out is not stored for the next user', async () => {
  await clientWith('');
  await initDealer();
  await AsyncStorage.removeItem(KEY);
  const storing = storageCart(stateOf(wholesaleSlice).order);
  dispatch(setUser({ ...getSession().user, clientFid: '' }));
  await storing;
  expect(await AsyncStorage.getItem(KEY)).toBeNull();
});

test('an unreadable cart is an empty cart', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  await clientWith('{"half');
  await initDealer();
  expect([quantities(), getSession().user.clientFid]).toEqual([[], 'C1']);
});
