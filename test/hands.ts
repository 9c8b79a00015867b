import { act, screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { deviceEvents } from '#/services/platform/deviceEvents';

/** What tests of whole screens do with their hands. Each step waits until its thing is there. */
export const user = userEvent.setup();

const clock = performance.now.bind(performance);
let passed = 0;
/** Moves the clock on that tells a double tap, and a code that was read twice, from a second one. */
export function letTimePass(milliseconds = 1500): void {
  passed += milliseconds;
  performance.now = () => clock() + passed;
}

/** Puts a test on a day on which weeks, months and lots hold what it looks for. Timers go on as they do. */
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

/** A test presses faster than any hand: without a pause its next press would count as a double tap. */
const click = (element: Element) => {
  letTimePass();
  return user.click(element);
};

/** Presses what shows the text. Screens below stay drawn, so the last one counts. */
export const press = async (text: string | RegExp) => click((await screen.findAllByText(text)).at(-1)!);

/** Presses a button by the name that is read out: an icon shows no text. */
export const pressButton = async (name: string | RegExp) =>
  click((await screen.findAllByRole('button', { name })).at(-1)!);

/** Chooses from the wheel that a row of a form opens. */
export async function chooseIn(row: string, choice: string) {
  await press(row);
  await press(choice);
  await press('确定');
  await waitFor(() => expect(screen.queryByText('确定')).toBeNull());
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
 * Pulls the trigger of the scanner. The clock moves on, as a code that is read twice within a second counts once. A
 * screen takes one code at a time: wait for what this one does before the next.
 */
export async function scanCode(code: string): Promise<void> {
  letTimePass();
  await act(async () => deviceEvents.emit('onScanSuccess', code));
}
