import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { Linking } from 'react-native';
import { checkBranchRangeEdit } from '#/components/filter/checkBranchRangeEdit';
import { checkDate } from '#/components/filter/checkDate';
import { asToldBefore, getDuration } from '#/components/filter/getDuration';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { CollapseItem } from '#/components/page/CollapseItem';
import { TreeCollapseItem } from '#/components/page/TreeCollapseItem';
import { Text } from '#/components/text/Text';
import { openMaps } from '#/components/web/openMaps';
import { bindPlainSession } from '#test/wire';

/** Runs the function inside `act`, so that its dialogs are rendered. */
function doing<Result>(work: () => Result): Result {
  let result: Result | undefined;
  act(() => {
    result = work();
  });
  return result as Result;
}
const said = (role: 'alert' | 'alertdialog') => screen.queryAllByRole(role).at(-1)?.textContent ?? '';

afterEach(() => {
  // An open error dialog would suppress that of the next test.
  for (const close of screen.queryAllByRole('button', { name: '确定' })) fireEvent.click(close);
});

test('a preset that reaches back too far is cut short, and the user told', () => {
  jest.useFakeTimers({ now: new Date('2024-05-10T14:30:05') });
  bindPlainSession({ user: { dateFrom: '2024-05-09 10:00:00' } });
  render(<OverlayHost />);
  const range = (...asked: Parameters<typeof getDuration>) => doing(() => getDuration(...asked));
  expect(range(['2020-01-01', '2020-01-02'])).toEqual(['2020-01-01', '2020-01-02']);
  expect(range('年', undefined, true)).toEqual(['2024-01-01', '2024-05-10']);
  expect(asToldBefore(() => range('年'))).toEqual(['2024-05-09', '2024-05-10']);
  expect(said('alert')).toBe('');
  expect(range('年')).toEqual(['2024-05-09', '2024-05-10']);
  expect(said('alert')).toContain('系统允许最早查询时间为2024-05-09');
  expect(range(4, 'YYYY-MM-DD HH:mm:ss')).toEqual(['2024-05-10 00:00:00', '2024-05-10 14:30:05']);
  jest.useRealTimers();
});

test('what may not be asked or edited says so', () => {
  bindPlainSession({ user: { branchNum: 1, branchs: [{ branchNum: 1 }] as never } });
  render(<OverlayHost />);
  const year = { start: '2024-01-01', end: '2024-12-31' };
  expect(checkDate(year, [1])).toBe(true);
  expect(doing(() => checkDate(year, Array(51)))).toBe(false);
  expect(said('alertdialog')).toContain('门店数超过最大可查询数量 50 家，请修改');

  const foreign = { branchNum: 2, branchs: [1] };
  expect(checkBranchRangeEdit(foreign, { condition: () => false })).toBe(true);
  expect(checkBranchRangeEdit(foreign, { needAlert: false })).toBe(false);
  expect(said('alertdialog')).not.toContain('制单');
  expect(doing(() => checkBranchRangeEdit(foreign, { tips: '！' }))).toBe(false);
  expect(said('alertdialog')).toContain('请选择制单、应用门店均在自己管理范围内的单据进行操作！');
});

describe('a place in a map app', () => {
  const place = { latitude: '30.25', longitude: 120.5, title: 'A&B;店', content: '1号?x=1' };

  test('offers what is installed, and lets no text out of its place in the link', async () => {
    jest.spyOn(Linking, 'canOpenURL').mockImplementation(async (link) => link.startsWith('qqmap'));
    const open = jest.spyOn(Linking, 'openURL').mockRejectedValue(new Error());
    render(<OverlayHost />);
    doing(() => void openMaps(place));
    const tencent = await screen.findByRole('button', { name: '腾讯地图' });
    expect(screen.queryByRole('button', { name: '高德地图' })).toBeNull();
    fireEvent.click(tencent);
    expect((await screen.findByRole('alertdialog')).textContent).toContain('无法打开应用程序，请检查是否已安装');
    expect(open.mock.lastCall?.[0]).toBe(
      'qqmap://map/marker?marker=coord:30.25,120.5;title:A%26B%3B%E5%BA%97;addr:1%E5%8F%B7%3Fx%3D1&referer=',
    );
  });

  test.each(['', '91', '30&dev=1', Number.NaN])('does without the latitude %p', async (latitude) => {
    render(<OverlayHost />);
    doing(() => void openMaps({ ...place, latitude }));
    await waitFor(() => expect(said('alertdialog')).toContain('位置信息不正确'));
    expect(screen.queryByText('打开地图')).toBeNull();
  });
});

test('a row opens its block; the row of a tree is chosen beside its title', () => {
  const toggled = jest.fn();
  const chosen = jest.fn();
  render(
    <>
      <CollapseItem title="其他" defaultActive onPress={toggled}>
        <Text>备注</Text>
      </CollapseItem>
      <TreeCollapseItem title="1|水果" extra="选用" onPress={chosen}>
        <Text>苹果</Text>
      </TreeCollapseItem>
    </>,
  );
  const other = screen.getByRole('button', { name: '其他' });
  fireEvent.click(other);
  expect(screen.queryByText('备注')).toBeNull();
  fireEvent.click(other);
  expect(screen.getByText('备注')).toBeTruthy();
  expect(toggled.mock.calls).toEqual([[false], [true]]);

  fireEvent.click(screen.getByRole('button', { name: '1|水果' }));
  expect(screen.getByText('苹果')).toBeTruthy();
  expect(chosen).not.toHaveBeenCalled();
  fireEvent.click(screen.getByText('选用'));
  expect(chosen).toHaveBeenCalledTimes(1);
});
