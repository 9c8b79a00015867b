import { act, fireEvent, render, screen } from '@testing-library/react';
import { createContext, use, useState } from 'react';
import { Text, TextInput } from 'react-native';
import { overlayContexts } from '#/components/overlay/overlayContexts';
import { addOverlay, Overlay, OverlayHost, removeOverlay } from '#/components/overlay/overlayHost';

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
