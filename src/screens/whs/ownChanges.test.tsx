import { screen } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, chooseIn, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const privileges = [
  ...['订货价查询', '批发订单制单', '销售价查询', '批发销售单制单', '批发退货单制单', '售后申请编辑'],
];

const chooseSalesman = async () => {
  await press('销售员');
  await press(/钱磊/);
  await press('确定');
};
const chooseReason = () => chooseIn('退货原因', '少发');

test.each([
  ['批发订单', 'wholesale', 'whs/wholesale-orders/order', '订货数量', chooseSalesman],
  ['批发销售单', 'sale', 'whs/wholesale-out-orders/order', '销售数量', chooseSalesman],
  ['退货单', 'saleReturn', 'whs/wholesale-back-orders/order', '退货数量', chooseSalesman],
  ['售后申请单', 'afterSales', 'whs/wholesale-inner/create', '申请数量', chooseReason],
] as const)(
  'what was changed in a document is no change of others after a save without a reply (%s)',
  async (noun, kind, route, field, changeHead) => {
    const backOffice = createBackOffice();
    const documents = backOffice.world.documents(kind);
    const id = documents.find({ orderState: 1, branchNum: 2 })[0]!.orderFid as string;
    const { itemName, itemUseQty } = documents.read(id).details[0];
    await renderApp(route, { below: ['dealer/home'], backOffice, user: { branchNum: 2, privileges }, params: { id } });
    await press(itemName);
    const quantity = await screen.findByLabelText(field);
    await user.clear(quantity);
    await user.type(quantity, String(itemUseQty + 1));
    await press('确定');
    await arriveAt(route);
    await changeHead();
    await arriveAt(route);
    backOffice.faults.push({ path: 'save', drop: 'reply', times: 1 });
    await press('保存');
    await answer(`请确认是否保存${noun}?`);
    await answer(/可能已提交/);
    await press('保存');
    await arriveAt('common/result');
    expect(documents.read(id).details[0].itemUseQty).toBe(itemUseQty + 1);
  },
);
