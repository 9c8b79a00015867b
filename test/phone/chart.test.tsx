import { act, create, type ReactTestRenderer } from 'react-test-renderer';

declare const PART: number;

const source = [
  ['', '昨日', '本日'],
  ['08:00', 1, 2],
  ['09:00', 3, 4],
];

(PART === 0 ? test : test.skip)('a phone draws charts with its own components, and draws them anew', async () => {
  // Phones have both, and the library asks for them while it loads.
  Object.assign(globalThis, { self: globalThis });
  Object.defineProperty(globalThis, 'navigator', { value: { product: 'ReactNative' }, configurable: true });
  const { Drawing } = await import('#/components/chart/Drawing');
  const { chartOption } = await import('#/components/chart/chartOption');

  let drawn!: ReactTestRenderer;
  const draw = async (element: React.JSX.Element) => {
    await act(async () => {
      if (drawn) drawn.update(element);
      else drawn = create(element);
    });
    await act(() => new Promise((resolve) => setTimeout(resolve, 100)));
    return JSON.stringify(drawn.toJSON());
  };
  const bars = chartOption({ type: 'bar', source, showMarkPoint: true });
  expect(await draw(<Drawing option={bars} width={300} height={200} />)).toMatch(/08:00.*昨日/);
  const pie = chartOption({ type: 'pie', source: [['现金', 2]] });
  const next = await draw(<Drawing option={pie} width={200} height={150} />);
  expect(next).toMatch(/现金\(100%\)/);
  expect(next).not.toContain('昨日');
  act(() => drawn.unmount());
});
