import { render } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { Money } from '#/components/money/Money';
import { Price } from '#/components/money/Price';
import { Authorized } from '#/components/session/Authorized';

const store = {
  getState: () => ({ user: { privileges: ['退货单价修改'] } }),
  subscribe: () => () => {},
  dispatch: () => {},
} as never;

function textOf(content: ReactNode): string | null {
  const { container, unmount } = render(<Provider store={store}>{content}</Provider>);
  const { textContent } = container;
  unmount();
  return textContent;
}

test.each([
  [undefined, '有'],
  ['', '有'],
  ['退货单价修改', '有'],
  ['销售价查询', '无'],
  [['退货单价查看', '退货单价修改'], '有'],
  [[], '无'],
])('who may change return prices and meets %j sees: %s', (authority, seen) => {
  const draw = (currentAuthority?: string[]) => (
    <Authorized authority={authority} currentAuthority={currentAuthority} noMatch={<Text>无</Text>}>
      <Text>有</Text>
    </Authorized>
  );
  expect(textOf(draw())).toBe(seen);
  expect(textOf(draw(['退货单价修改']))).toBe(seen);
});

test('prices and amounts are hidden from those who may not see them, the unit is not', () => {
  for (const [content, text] of [
    [<Price key="" price={1.005} unit="箱" />, '¥1.01/箱'],
    [<Price key="" price={12.5} policyPrice={9.999} />, '¥12.5 10'],
    [<Price key="" price={3} unit="箱" authority="销售价查询" />, '***/箱'],
    [<Money key="" price="12.50" authority="退货单价修改" />, '¥12.50'],
    [<Money key="" price="12.50" authority="销售价查询" />, '***'],
  ] as const) {
    expect(textOf(content)).toBe(text);
  }
});
