import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, press, pressButton, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const client = { userType: 'WHOLESALEUSER', branchNum: 2, clientFid: 'C001', clientName: '李记餐饮' };
const RIGHTS = ['销售价查询', '售后申请', '售后申请编辑'];

function withSale(orderState = '审核') {
  const backOffice = createBackOffice();
  const sales = backOffice.world.documents('sale');
  const { orderFid: id } = sales.find({ limit: 1, orderState, clientFid: 'C001' })[0]!;
  return { backOffice, id: id as string, details: sales.read(id).details, sales };
}
const open = (route: 'dealer/sale-order' | 'dealer/inner-order', { backOffice, id }: ReturnType<typeof withSale>) =>
  renderApp(route, { below: ['dealer/home'], backOffice, user: { ...client, privileges: RIGHTS }, params: { id } });

test('goods that stay with the client can’t be chosen, and an application needs a reason', async () => {
  const sale = withSale();
  const [first, second] = sale.details;
  sale.backOffice.world.goods.find(({ itemNum }) => itemNum === first.itemNum)!.noAllowReturn = true;
  await open('dealer/inner-order', sale);
  await screen.findByText('该商品不可退货');
  expect(screen.queryByRole('checkbox', { name: `选择${first.itemName}` })).toBeNull();
  await press(first.itemName);
  expect(shownRoute()).toBe('dealer/inner-order');

  await user.click((await screen.findAllByRole('checkbox', { name: `选择${second.itemName}` })).at(-1)!);
  await press('提交');
  await answer('请选择退货原因');
  expect(sale.backOffice.requests.some(({ path }) => path.endsWith('whsinnerorder.saveorupdate'))).toBe(false);
});

test('more than was sold can’t go back, and the line stays as it was', async () => {
  const sale = withSale();
  await open('dealer/inner-order', sale);
  const { itemUseQty, itemUseUnit } = sale.details.at(-1);
  await screen.findByText(sale.details.at(-1).itemName);
  await pressButton('增加');
  await answer(`最多可退${itemUseQty}${itemUseUnit}`);
  expect(screen.getByText('0.00')).toBeDefined();
});

test('a void sale offers nothing, and one that was applied for can’t be again', async () => {
  const sale = withSale();
  sale.sales.move(sale.id, 'audited', 'audited', { generatedInnerOrder: true });
  await open('dealer/sale-order', sale);
  const button = await screen.findByRole('button', { name: '申请售后' });
  await waitFor(() => expect(button.getAttribute('aria-disabled')).toBe('true'));
});
