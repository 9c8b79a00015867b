import { render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { ComponentProps } from 'react';
import { Provider } from 'react-redux';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { GoodsList } from '#/components/goods/GoodsList';
import { Text } from '#/components/text/Text';
import { bindPlainSession } from '#test/wire';

const node = (key: string, label: string, ...children: ReturnType<typeof leaf>[]) => ({ key, label, children });
const leaf = (key: string, label: string) => ({ key, label, children: [] });
const categories = [node('A,A1', '水果', leaf('A1', '苹果类')), node('B', '蔬菜')];

type Props = ComponentProps<typeof GoodsList<{ itemNum: number }>>;
const fetch = jest.fn<ReturnType<Props['fetch']>, Parameters<Props['fetch']>>();
const asked = () => fetch.mock.calls.map(([{ activeCategory, page, limit }]) => `${activeCategory} ${page} ${limit}`);

const list = (props: Partial<Props>) => (
  <GoodsList
    categories={categories}
    fetch={fetch}
    renderItem={({ item }) => <Text>{`商品${item.itemNum}`}</Text>}
    {...props}
  />
);

beforeEach(() => {
  fetch.mockReset().mockImplementation(async () => [{ itemNum: 7 }]);
});

test('the first category is loaded once it is known, another one when it is pressed', async () => {
  const { rerender } = render(list({ categories: [] }));
  expect(asked()).toEqual([]);
  rerender(list({ goods: [{ code: 'A1' }, { code: 'A1' }, { code: 'C' }] }));
  await screen.findByText('商品7');
  await userEvent.click(screen.getByRole('button', { name: /苹果类/ }));
  await userEvent.click(screen.getByRole('button', { name: '蔬菜' }));
  await userEvent.click(screen.getByRole('button', { name: '蔬菜' }));
  expect(asked()).toEqual(['A,A1 1 30', 'A1 1 30', 'B 1 30']);
  expect(screen.getByRole('button', { name: /水果/ }).textContent).toBe('水果2');
  expect(screen.queryByText('苹果类')).toBeNull();

  rerender(list({ categories: categories.slice(0, 1) }));
  expect(asked().at(-1)).toBe('A,A1 1 30');
});

test('goods are loaded again when what they depend on has new contents', async () => {
  const { rerender } = render(list({ extraDeps: { store: 1 } }));
  await userEvent.click(screen.getByRole('button', { name: '蔬菜' }));
  rerender(list({ extraDeps: { store: 1 } }));
  rerender(list({ extraDeps: { store: 2 } }));
  rerender(list({ extraDeps: { store: 3 }, renderCategory: true }));
  expect(asked()).toEqual(['A,A1 1 30', 'B 1 30', 'B 1 30', 'A,A1 1 30']);
  await screen.findByText('商品7');
});

test('a failed load says why; an empty category says that goods are to come', async () => {
  fetch.mockRejectedValueOnce(new Error('服务器开小差了'));
  render(list({}));
  await screen.findByText('服务器开小差了');
  expect(screen.queryByText('加速备货中，敬请期待~')).toBeNull();
  fetch.mockResolvedValueOnce([]);
  await userEvent.click(screen.getByRole('button', { name: '蔬菜' }));
  await screen.findByText('加速备货中，敬请期待~');
});

describe('the picture of a product', () => {
  const images = [
    { posImageId: 1, posImageUrl: 'https://pic/1.png' },
    { posImageId: 2, posImageUrl: 'https://pic/2.png?v=3', posImageDefault: true },
  ];
  const size = 'x-oss-process=image/resize,m_lfit,w_200,h_200';
  test.each([
    ['the main one, reduced', { images, compress: true }, `https://pic/2.png?v=3&${size}`],
    ['a first query', { images: images.slice(0, 1), compress: true }, `https://pic/1.png?${size}`],
    ['the given address', { images, url: 'https://pic/own.png' }, 'https://pic/own.png'],
    ['the account set’s', { images: [], compress: true }, 'https://pic/usual.png'],
  ])('%s', async (_, props, address) => {
    const store = bindPlainSession({ setting: { defaultImageUrl: 'https://pic/usual.png' } });
    const { container } = render(
      <Provider store={store as never}>
        <GoodsAvatar {...props} />
      </Provider>,
    );
    await waitFor(() => expect(container.innerHTML).toContain(address.replaceAll('&', '&amp;')));
  });
});
