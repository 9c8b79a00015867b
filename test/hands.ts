import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { deviceEvents } from '#/services/platform/deviceEvents';

/** Steps that tests of whole screens share. Each waits for its element. */
export const user = userEvent.setup();

const clock = performance.now.bind(performance);
let passed = 0;
/** Moves the clock on, so that the next press or code isn't taken for a repetition of the last one. */
export function letTimePass(milliseconds = 1500): void {
  passed += milliseconds;
  performance.now = () => clock() + passed;
}

/** Sets the day of a test that needs the data of certain weeks, months or lots. Timers aren't changed. */
export function onDay(day: string): void {
  const now = new Date(`${day} 10:00:00`).getTime();
  const passed = clock();
  const Real = Date;
  const today = () => now + clock() - passed;
  globalThis.Date = new Proxy(Real, {
    construct: (_, given) => Reflect.construct(Real, given.length ? given : [today()]),
    get: (_, name) => (name === 'now' ? today : Reflect.get(Real, name)),
  });
}

/** Moves the clock on first, as a test's next press would otherwise count as a double tap. */
const click = (element: Element) => {
  letTimePass();
  return user.click(element);
};

/** Presses the element with this text. Screens below are still in the page, so it takes the last one. */
export const press = async (text: string | RegExp) => click((await screen.findAllByText(text)).at(-1)!);

/** Presses a button by its name for screen readers, such as one with an icon. */
export const pressButton = async (name: string | RegExp) =>
  click((await screen.findAllByRole('button', { name })).at(-1)!);

/** Presses a row of a form that opens a wheel, once its options are there. */
export async function pressRow(title: string) {
  await waitFor(() => expect(screen.getAllByText(title).at(-1)!.closest('[role=button]')).not.toBeNull());
  await press(title);
}

/** Chooses from the wheel that a row of a form opens. */
export async function chooseIn(row: string, choice: string) {
  await pressRow(row);
  await press(choice);
  await press('确定');
  await waitFor(() => expect(screen.queryByText('确定')).toBeNull());
}

/** Goes to another app and comes back. */
export function visitOtherApp(): void {
  const state = jest.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden');
  fireEvent(document, new Event('visibilitychange'));
  state.mockRestore();
  fireEvent(document, new Event('visibilitychange'));
}

/** Answers a question of a dialog. Another one may follow at once. */
export async function answer(question: string | RegExp, action = '确定') {
  const dialog = (await screen.findByText(question)).closest<HTMLElement>('[role=alertdialog]')!;
  await user.click(within(dialog).getByText(action));
  await waitFor(() => expect(dialog.isConnected).toBe(false));
}

export const shownRoute = () => navigationRef.getCurrentRoute()?.name;
export const arriveAt = (route: string) => waitFor(() => expect(shownRoute()).toBe(route));

/**
 * Scans a code. The clock moves on first, as the same code within a second counts once. A screen takes one code at a
 * time, so wait for its effect before the next one.
 */
export async function scanCode(code: string): Promise<void> {
  letTimePass();
  await act(async () => deviceEvents.emit('onScanSuccess', code));
}
