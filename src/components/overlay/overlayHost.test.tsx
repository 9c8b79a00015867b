import { act, fireEvent, render, screen } from '@testing-library/react';
import { createContext, use, useState } from 'react';
import { Text, TextInput } from 'react-native';
import { overlayContexts } from '#/components/overlay/overlayContexts';
import { addOverlay, askAbove, Overlay, OverlayHost, removeOverlay } from '#/components/overlay/overlayHost';
import { Fence } from '#/components/page/Fence';

const browser = jest.requireActual('#/components/overlay/portal');
const phone = jest.requireActual('#/components/overlay/portal.native');
let mockPortal = browser;
jest.mock('#/components/overlay/portal', () => ({ usePortal: (...args: unknown[]) => mockPortal.usePortal(...args) }));

test('elements lie in the order they were added, each until its key is removed', () => {
  const below = addOverlay(<Text>一</Text>);
  const { container } = render(<OverlayHost />);
  act(() => void addOverlay(<Text>二</Text>));
  expect(container.textContent).toBe('一二');
  act(() => removeOverlay(below));
  expect(container.textContent).toBe('二');
});

function Broken(): never {
  throw new Error('nothing to draw');
}

test('a question that breaks is removed and fails, while the others stay', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  const { container } = render(<OverlayHost />);
  act(() => void addOverlay(<Text>一</Text>));
  let asked!: Promise<unknown>;
  act(() => {
    asked = askAbove(() => <Broken />);
    asked.catch(() => {});
  });
  await expect(asked).rejects.toThrow('nothing to draw');
  expect(container.textContent).toBe('一');
});

const Shop = createContext('');
overlayContexts.add(Shop);

function Screen() {
  const [text, setText] = useState('');
  return (
    <Shop value={`一号门店${text}`}>
      <Overlay>
        <TextInput aria-label="备注" value={text} onChangeText={setText} />
        <Name />
      </Overlay>
    </Shop>
  );
}
const Name = () => <Text>{use(Shop)}</Text>;

test.each([
  ['browsers', browser],
  ['phones', phone],
])('a screen draws into the host on %s', (_, implementation) => {
  mockPortal = implementation;
  const page = (open: boolean) => (
    <>
      <main>{open && <Screen />}</main>
      <OverlayHost />
    </>
  );
  const { container, rerender } = render(page(true));
  fireEvent.change(screen.getByLabelText('备注'), { target: { value: '，东门' } });
  expect(screen.getByText('一号门店，东门').closest('main')).toBeNull();
  rerender(page(false));
  expect(container.textContent).toBe('');
});

test.each([
  ['browsers', browser],
  ['phones', phone],
])('what breaks above a screen breaks that screen alone on %s', (_, implementation) => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  mockPortal = implementation;
  const { container } = render(
    <>
      <Fence screen="shop" instead={() => <Text>重试</Text>}>
        <Overlay>
          <Broken />
        </Overlay>
      </Fence>
      <OverlayHost />
    </>,
  );
  expect(container.textContent).toBe('重试');
});
