import { act, create, type ReactTestRenderer } from 'react-test-renderer';
import { App } from '#/app/App';
import { screens } from '#/app/screens';
import { refusedRights } from '#backoffice/area';
import { createBackOffice } from '#backoffice/backOffice';
import { openings } from '#test/phone/allOpenings';
import { type AppOptions, signedInApp } from '#test/signedInApp';

declare const PART: number;
declare const PARTS: number;

beforeEach(() => {
  jest.useFakeTimers({ now: Date.now() });
  // Screens may log errors about refused requests.
  for (const method of ['error', 'warn', 'log'] as const) jest.spyOn(console, method).mockImplementation(() => {});
});

/** Returns a back office whose first user has no rights. */
function grantingNothing() {
  const backOffice = createBackOffice();
  Object.assign(backOffice.world.accounts[0]!, { privileges: [], fundRights: [], mallRights: [], reports: [] });
  return backOffice;
}

test.each(screens.map(({ name }) => name).filter((_, index) => index % PARTS === PART))(
  '%s asks for nothing that its user may not see',
  async (name) => {
    const opening: AppOptions = openings[name as keyof typeof openings] ?? {};
    const { app } = await signedInApp(name, { ...opening, backOffice: grantingNothing() });
    let drawn!: ReactTestRenderer;
    await act(async () => {
      drawn = create(<App {...app} />);
    });
    await act(() => jest.advanceTimersByTimeAsync(3000));
    act(() => drawn.unmount());
    expect(refusedRights.splice(0)).toEqual([]);
  },
);
