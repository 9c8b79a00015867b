import { act, create, type ReactTestRenderer } from 'react-test-renderer';
import { turnsPass } from '#test/turns';

declare const PART: number;

const source = [
  ['', '昨日', '本日'],
  ['08:00', 1, 2],
  ['09:00', 3, 4],
];

(PART === 0 ? test : test.skip)('a phone draws charts with its own components, and draws them anew', async () => {
  // Phones have both globals, and the library uses them while it loads.
  Object.assign(globalThis, { self: globalThis });
  Object.defineProperty(globalThis, 'navigator', { value: { product: 'ReactNative' }, configurable: true });
  const { Drawing } = await import('#/components/chart/Drawing');
  const { chartOption } = await import('#/components/chart/chartOption');

  let drawn!: ReactTestRenderer;
  const draw = async (element: React.JSX.Element, shows: RegExp) => {
    await act(async () => {
      if (drawn) drawn.update(element);
      else drawn = create(element);
    });
    const text = () => JSON.stringify(drawn.toJSON());
    for (let tries = 0; tries < 100 && !shows.test(text()); tries += 1) await act(() => turnsPass());
    expect(text()).toMatch(shows);
    return text();
  };
  const bars = chartOption({ type: 'bar', source, showMarkPoint: true });
  await draw(<Drawing option={bars} width={300} height={200} />, /08:00.*昨日/);
  const pie = chartOption({ type: 'pie', source: [['现金', 2]] });
  const next = await draw(<Drawing option={pie} width={200} height={150} />, /现金\(100%\)/);
  expect(next).not.toContain('昨日');
  act(() => drawn.unmount());
  // The chart draws a last frame after it is closed.
  await turnsPass(50);
});
