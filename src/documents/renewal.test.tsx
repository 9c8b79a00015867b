import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const KINDS = {
  transferOut: { folder: 'vio/transfer-out-orders', noun: '调出单', branch: { branchNum: 2 }, params: {} },
  adjustment: {
    folder: 'vio/inventory-adjust',
    noun: '调整单',
    branch: { branchNum: 11 },
    params: { filter: { date: 3, state: 1 } },
  },
} as const;

const offered = () => screen.queryAllByRole('button', { name: '保存' }).length;

test.each([
  ['transferOut', undefined],
  ['adjustment', undefined],
  ['transferOut', '保留修改'],
  ['adjustment', '查看最新单据'],
] as const)(
  'an opened document of the kind %s that a colleague has audited shows so after a refusal (%s)',
  async (name, choice) => {
    const { folder, noun, branch, params } = KINDS[name];
    const backOffice = createBackOffice();
    const documents = backOffice.world.documents(name);
    const [opened] = documents.find({ orderState: 1, limit: 100 }, (each) =>
      [each.outBranchNum, each.branchNum].includes(branch.branchNum),
    );
    const { orderFid } = opened!;
    await renderApp(`${folder}/orders`, { below: ['dealer/home'], backOffice, user: branch, params });
    await press(orderFid);
    await arriveAt(`${folder}/order`);
    if (choice) await user.type(await screen.findByLabelText('备注'), '少一箱');
    await waitFor(() => expect(offered()).toBe(1));
    documents.audit(orderFid, '陈晨');

    await press('保存');
    await answer(`请确认是否保存${noun}?`);
    await answer(/单据已审核，不能修改/, choice ?? '确定');
    await waitFor(() => expect(offered()).toBe(0));
    expect(screen.queryAllByText('少一箱')).toHaveLength(choice === '保留修改' ? 1 : 0);
  },
);
