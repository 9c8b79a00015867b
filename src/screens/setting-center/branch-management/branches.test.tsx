import { fireEvent, screen, waitFor } from '@testing-library/react';
import { moneyText } from '#/services/numbers/moneyText';
import { sum } from '#/services/numbers/round';
import { saveBranchCreditLimit } from '#/services/user/userCenterService';
import { branchCosts, companyBranches } from '#backoffice/areas/companyBranches';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

test('a branch is edited only when its record was read, and keeps a limit that was changed meanwhile', async () => {
  const backOffice = createBackOffice();
  await renderApp('setting-center/branch-management/list', { backOffice });
  backOffice.faults.push({ path: 'branch.read', status: 500, times: 1 });
  await press('人民路店');
  await answer('请求失败，请稍后再试（状态码500）');
  await arriveAt('setting-center/branch-management/list');
  await press('人民路店');
  await arriveAt('setting-center/branch-management/detail');

  const limitTo = async (text: string) => {
    await press(/^信用额度/);
    const limit = (await screen.findAllByLabelText('信用额度')).at(-1)!;
    await user.clear(limit);
    await user.type(limit, text);
    await press('确定');
  };
  await limitTo('12.');
  await screen.findByText('请输入数字');
  await limitTo('12.5');
  await screen.findByText('12.5');

  await press(/^详细地址/);
  await arriveAt('common/select-place');
  await user.type(await screen.findByPlaceholderText('输入门店地址'), '后街2号');
  await press('确定');
  await press('保存');
  await arriveAt('setting-center/branch-management/result');
  const saved = companyBranches(backOffice.world).find(({ id }) => id === 911);
  expect(saved).toMatchObject({ address: '后街2号', longitude: '120.170000', credit_limit: 12.5, city: '杭州市' });
});

test('where two people move a branch, region and address are those of one', async () => {
  const backOffice = createBackOffice();
  await renderApp('setting-center/branch-management/list', { backOffice });
  await press('人民路店');
  await arriveAt('setting-center/branch-management/detail');
  backOffice.world.kept.set('companyBranch/911', { city: '宁波市', district: '海曙区', address: '天一广场' });
  await press(/^详细地址/);
  await user.type(await screen.findByPlaceholderText('输入门店地址'), '后街2号');
  await press('确定');
  await press('保存');
  await answer(/是否以您填写的为准/);
  await arriveAt('setting-center/branch-management/result');
  const saved = companyBranches(backOffice.world).find(({ id }) => id === 911);
  expect(saved).toMatchObject({ city: '杭州市', district: '上城区', address: '后街2号' });
});

test('a map that loads before the places around a branch goes on marking the branch, until another place is searched', async () => {
  const backOffice = createBackOffice();
  const { handle } = backOffice;
  let mapHasLoaded = () => {};
  const map = new Promise<void>((resolve) => {
    mapHasLoaded = resolve;
  });
  backOffice.handle = async (request) => {
    if (request.url.includes('place/text')) await map;
    return handle(request);
  };
  await renderApp('setting-center/branch-management/list', { backOffice });
  await press('人民路店');
  await press(/^详细地址/);
  const frame = await screen.findByTitle<HTMLIFrameElement>('门店地图');
  const source = frame.contentWindow!;
  fireEvent.load(frame);
  const post = jest.spyOn(source, 'postMessage');
  const marked = () => post.mock.calls.map(([message]) => JSON.parse(message).data.name);
  window.dispatchEvent(new MessageEvent('message', { source, data: '{"type":"initEnd"}' }));
  mapHasLoaded();
  await screen.findByRole('button', { name: /人民路店 ?人民路18号$/ });
  expect(marked()).toEqual(['人民路18号']);
  await user.type(screen.getByPlaceholderText('输入门店地址'), '湖滨公园');
  await waitFor(() => expect(marked()).toEqual(['人民路18号', '湖滨公园']));
});

test('only who looks after branches says what one may owe', async () => {
  const backOffice = createBackOffice();
  await renderApp('setting-center/branch-management/list', { backOffice, state: { unionUser: { auth: {} } } });
  await press('人民路店');
  await arriveAt('setting-center/branch-management/detail');
  expect((await screen.findByText('信用额度')).closest('[role=button]')).toBeNull();
  await expect(saveBranchCreditLimit({ branch_id: 911, credit_limit: 999_999 })).rejects.toThrow(/无权限/);
});

test('a cost whose reply was lost is noted once, and the total follows', async () => {
  const backOffice = createBackOffice();
  const before = branchCosts(backOffice.world).length;
  const total = () => {
    const ofMonth = branchCosts(backOffice.world).filter(
      ({ branch_id, archive_date }) => branch_id === 911 && archive_date === '202612',
    );
    return new RegExp(`^${moneyText(sum(ofMonth.map(({ cost }) => cost)))}`);
  };
  await renderApp('setting-center/branch-fee-management/list', { backOffice });
  await press('人民路店');
  await screen.findByText(total());
  await press('新增');
  await press('保存');
  await answer('请选择月份');
  await press(/^月份/);
  await press('确定');
  await press(/^费用类型/);
  await press('确定');
  await press('保存');
  await answer('请输入费用金额');
  await user.type(await screen.findByLabelText('费用金额'), '100');
  backOffice.faults.push({ path: 'cost.detail.save', drop: 'reply', times: 1 });
  await press('保存');
  await answer(/可能已提交/);
  await press('保存');
  await press('继续操作');
  await screen.findByText(total());
  expect(branchCosts(backOffice.world)).toHaveLength(before + 1);

  await press(total());
  await screen.findByText('押金退回');
  await press('删除');
  await answer('是否确认删除？', '确认');
  await waitFor(() => expect(branchCosts(backOffice.world)).toHaveLength(before));
});
