import { screen, waitFor } from '@testing-library/react';
import { cents } from '#backoffice/amounts';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const shop = { branchNum: 11, centerBranchNum: 2, branchRdc: false };
const centre = { branchNum: 2, branchRdc: true };
const transfers = ['调入单查看', '调入单制单', '调入价查看'];
const prices = ['商品调价单制单', '商品调价单查看', '商品调价标准售价编辑'];

test.each([
  ['transferIn', 'vio/transfer-in-orders', 'order', '实收数量', { ...shop, privileges: transfers }],
  ['adjustment', 'vio/inventory-adjust', 'order', '调整数量', shop],
  ['delivery', 'vio/supplier-delivery', 'order', /^收货数量/, centre],
  ['priceAdjustment', 'vio/supplier-price-adjust', 'order', /^约定价格/, {}],
  ['tillPriceAdjustment', 'retail/pos-price-adjustment', 'process-order', '标准售价', { privileges: prices }],
] as const)(
  'a line that was edited is no change of others after a save without a reply (%s)',
  async (kind, folder, page, field, signedIn) => {
    const backOffice = createBackOffice();
    const documents = backOffice.world.documents(kind);
    await renderApp(`${folder}/orders` as never, { below: ['dealer/home'], backOffice, user: signedIn });
    const pending = documents.find({ limit: 1000, orderState: 1 }).map(({ orderFid }) => orderFid as string);
    const [card] = await screen.findAllByText(new RegExp(pending.join('|')));
    const id = pending.find((each) => card!.textContent!.includes(each))!;
    await user.click(card!);
    await arriveAt(`${folder}/${page}`);
    const [line] = documents.read(id).details;
    await press(line.itemName ?? line.posVariant.itemName);
    const input = (await screen.findAllByLabelText<HTMLInputElement>(field)).at(-1)!;
    const typed = cents(Number(input.value) - 0.5);
    await user.clear(input);
    await user.type(input, String(typed));
    await press('确定');
    await arriveAt(`${folder}/${page}`);
    backOffice.faults.push({ path: 'save', drop: 'reply', times: 1 });
    await press('保存');
    await answer(/请?确认.*保存/);
    await answer(/可能已提交/);
    await press('保存');
    await waitFor(() => expect(shownRoute()).toMatch(/result$/));
    expect(Object.values(documents.read(id).details[0])).toContain(typed);
  },
);
