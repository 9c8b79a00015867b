import { Keyboard } from 'react-native';
import { act, create, type ReactTestRenderer } from 'react-test-renderer';
import { CardPress } from '#/components/button/CardPress';
import { GoodsCategories } from '#/components/goods/GoodsCategories';
import { HeaderBack } from '#/components/header/HeaderBack';
import { HeaderOrder } from '#/components/header/HeaderOrder';
import { BottomTabs } from '#/components/page/BottomTabs';
import { TabBar } from '#/components/page/TabBar';

declare const PART: number;
const once = PART === 0 ? test : test.skip;

const drinks = { key: '1', label: '饮料', children: [] };

once.each<[string, (press: () => void) => React.JSX.Element]>([
  ['a card', (press) => <CardPress onPress={press} />],
  ['a category', (press) => <GoodsCategories data={[drinks as never]} activeKey="" onClick={press} />],
  ['a tab', (press) => <TabBar tabs={[{ title: '常用' }]} activeTab={1} onChange={press} />],
  [
    'a page of the home screen',
    (press) => (
      <BottomTabs tabs={[{ name: 'cart', label: '购物车' }]} active="cart" renderIcon={() => null} onPress={press} />
    ),
  ],
  ['the list of what was taken', (press) => <HeaderOrder onPress={press}>{null}</HeaderOrder>],
  ['the way back', (press) => <HeaderBack onPress={press} />],
])('%s opens after the typed quantity was handed over', async (_, draw) => {
  const steps: string[] = [];
  jest.spyOn(Keyboard, 'dismiss').mockImplementation(() => void steps.push('handed over'));
  let drawn!: ReactTestRenderer;
  await act(async () => {
    drawn = create(draw(() => steps.push('opened')));
  });
  const [button] = drawn.root.findAll(({ props }) => props.onPressIn && props.onPress);
  act(() => {
    button!.props.onPressIn({});
    button!.props.onPress({ nativeEvent: {} });
  });
  expect(steps).toEqual(['handed over', 'opened']);
  act(() => drawn.unmount());
});
