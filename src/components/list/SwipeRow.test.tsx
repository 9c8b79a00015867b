import { act, fireEvent, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { SwipeRow } from '#/components/list/SwipeRow';
import { delay } from '#/services/platform/delay';

/** Pulls a finger over an element, from place to place. */
async function touch(name: HTMLElement, ...places: number[]): Promise<void> {
  const finger = (pageX?: number) => ({ identifier: 0, target: name, pageX, pageY: 0 });
  const at = (pageX?: number) => ({ touches: [finger(pageX)], changedTouches: [finger(pageX)] });
  fireEvent.touchStart(name, at(places[0]));
  for (const place of places) {
    // Movements with the same time stamp are merged.
    await delay(3);
    fireEvent.touchMove(name, at(place));
  }
  fireEvent.touchEnd(name, { touches: [], changedTouches: [finger(places.at(-1))] });
  fireEvent.click(name);
}

test('a row pulled aside presses nothing, and the next touch only puts it back', async () => {
  const onPress = jest.fn();
  render(
    <SwipeRow actions={[{ text: '删除', onPress: () => {} }]}>
      <Text onPress={onPress}>苹果</Text>
    </SwipeRow>,
  );
  const name = screen.getByText('苹果');
  await touch(name, 200, 180, 100);
  await touch(name, 100);
  expect(onPress).not.toHaveBeenCalled();
  await touch(name, 100);
  expect(onPress).toHaveBeenCalledTimes(1);
});

test('the second tap on 删除 presses nothing in the row that has slid under the finger', async () => {
  const onPress = jest.fn();
  const next = (
    <SwipeRow key="next" onRemove={() => {}}>
      <Text onPress={onPress}>梨</Text>
    </SwipeRow>
  );
  const { rerender } = render([
    <SwipeRow key="first" onRemove={() => rerender([next])}>
      {null}
    </SwipeRow>,
    next,
  ]);
  fireEvent.click(screen.getAllByRole('button', { name: '删除' })[0]!);
  await touch(screen.getByText('梨'), 100);
  expect(onPress).not.toHaveBeenCalled();
  await delay(200);
  await touch(screen.getByText('梨'), 100);
  expect(onPress).toHaveBeenCalledTimes(1);
});

test('an action that the keyboard reaches comes into sight', () => {
  jest.useFakeTimers();
  render(
    <SwipeRow actions={[{ text: '删除', onPress: () => {} }]}>
      <Text>苹果</Text>
    </SwipeRow>,
  );
  const place = () => {
    act(() => jest.advanceTimersByTime(500));
    return screen.getByText('苹果').parentElement!.style.transform;
  };
  const action = screen.getByRole('button', { name: '删除' });
  act(() => action.focus());
  expect(place()).toBe('translateX(-75px)');
  act(() => action.blur());
  expect(place()).toBe('translateX(0px)');
  jest.useRealTimers();
});
