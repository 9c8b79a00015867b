import { fireEvent, screen, waitFor } from '@testing-library/react';
import { activitiesIn } from '#backoffice/areas/mallActivities';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

/** New activities whose goods are more than a list with prices. */

const type = async (name: string, value: string) =>
  fireEvent.change(await screen.findByRole('textbox', { name }), { target: { value } });
const openTab = async (name: string) => user.click(await screen.findByRole('tab', { name }));
const boxes = () => screen.findAllByRole('checkbox');
const save = async () => {
  await press('保存');
  await answer('请确认是否保存?');
  await arriveAt('common/result');
};

test('each step of an exchange offer has goods of its own, which the others can neither take nor drop', async () => {
  const backOffice = createBackOffice();
  await renderApp('zorvane/zorvane-markuppurchase-promotion/detail', { backOffice, state: mallUser() });
  await type('活动名称', '满额换购');
  await openTab('换购商品');
  await press(/^优惠设置/);
  await press('新增阶梯优惠');
  await press('保存');
  await waitFor(() => expect(screen.getAllByText('新增换购商品')).toHaveLength(2));

  await user.click(screen.getAllByText('新增换购商品')[0]!);
  await user.click((await boxes())[0]!);
  await press('清单');
  await screen.findByText(/^换购价/);
  await user.click(screen.getAllByText('新增换购商品')[1]!);
  const [taken, free] = await boxes();
  expect(taken!.getAttribute('aria-disabled')).toBe('true');
  await user.click(taken!);
  await user.click(free!);
  await press('清单');
  await waitFor(() => expect(screen.getAllByText(/^换购价/)).toHaveLength(2));
  await save();

  const [made] = activitiesIn(backOffice.world, 'extrapurchasepromotion');
  expect(made!.conditions).toEqual([
    { id: 0, condition_money: 1, limit_amount: 1 },
    { id: 1, condition_money: 1.01, limit_amount: 1 },
  ]);
  expect(made!.products.map(({ condition_id }: { condition_id: number }) => condition_id)).toEqual([0, 1]);
  expect(made).toMatchObject({ coupon_disable: true, product_type: 'ALL', except_condition_variant_ids: [] });
});

test('a bargain gets its prices in the list of goods, and coupons for those who help', async () => {
  const backOffice = createBackOffice();
  await renderApp('zorvane/zorvane-massbargain-promotion/detail', { backOffice, state: mallUser() });
  await type('活动名称', '一起砍');
  await openTab('活动商品');
  await press('新增商品');
  await user.click((await boxes())[0]!);
  await press('清单');
  await type('初始价格', '100');
  await type('砍价底线', '40');
  await type('砍价次数', '6');
  await type('单次上限', '10');
  await openTab('优惠设置');
  await press('保存');
  await answer(/的单次上限过低，请重新调整$/);
  await openTab('活动商品');
  await type('单次上限', '12');

  await openTab('优惠设置');
  await user.click(screen.getByRole('switch', { name: '帮砍送券' }));
  await type('每人赠送次数', '2');
  await press(/^送优惠券/);
  await press('新增优惠券');
  await press('确定');
  await answer('请选择优惠券');
  await press('删除');
  await answer('删除优惠券');
  await press('新增优惠券');
  await press(/^优惠券/);
  await user.click(await screen.findByText('满50减5'));
  await press('确定');
  await press('确定');
  await answer('请选择优惠券可使用时间');
  await press(/^有效期类型/);
  await user.click(await screen.findByRole('option', { name: '指定周期' }));
  await press('确定');
  await type('有效天数', '0');
  await press('确定');
  await screen.findByText('满50减5×1');
  await save();

  const [made] = activitiesIn(backOffice.world, 'massbargainpromotion');
  expect(made!.products).toMatchObject([{ std_price: 100, price: 40, bargain_count: 6, bargain_upper_limit: 12 }]);
  expect(made).toMatchObject({
    max_assist_reward_amount: 2,
    coupon_settings: [{ id: 1, amount: 1, time_type: 'period', start_days: 0, days: 1 }],
  });
});

test('a bundle has main goods, and others that buyers take with them', async () => {
  const backOffice = createBackOffice();
  await renderApp('zorvane/zorvane-bundlingsale-promotion/detail', { backOffice, state: mallUser() });
  await type('活动名称', '周末早餐');
  const pick = async (tab: string, place: number) => {
    await openTab(tab);
    await press('新增商品');
    await user.click((await boxes())[place]!);
    await press('清单');
    await type('套餐价', '9.9');
  };
  await pick('主商品', 0);
  await openTab('优惠设置');
  await press('保存');
  await answer('请选择搭配商品');
  await pick('搭配商品', 1);
  await type('固定加购数量', '3');
  await openTab('优惠设置');
  await press('保存');
  await answer('搭配商品的单笔限购必须大于等于固定加购数量');
  await openTab('搭配商品');
  await type('单笔限购', '4');
  await openTab('优惠设置');
  await save();

  const [made] = activitiesIn(backOffice.world, 'bundlingsalepromotion');
  expect(made!.products).toMatchObject([{ price: 9.9, max_amount: 999 }]);
  expect(made!.accessory_products).toMatchObject([{ price: 9.9, max_amount_per_order: 4, fixed_amount: 3 }]);
  expect(made).toMatchObject({
    ...{ pay_types: ['WEAPP', 'ALIPAY', 'CARD', 'POINT'], point_max_ratio: 0, pick_types: ['SELF_PICK'] },
    ...{ sub_variant_lower_limit: 1, sub_variant_upper_limit: null, coupon_disable: true, branch_ids: null },
  });
});
