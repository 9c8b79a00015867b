import { Dimensions, Keyboard, View, type ViewStyle } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { act, create, type ReactTestRenderer } from 'react-test-renderer';
import { NotStoredMark } from '#/app/NotStoredMark';
import { noteStored } from '#/app/notStored';
import { AboveKeyboard } from '#/components/page/AboveKeyboard';
import { BottomTabs } from '#/components/page/BottomTabs';
import { Footer } from '#/components/page/Footer';
import { AboveBar } from '#/components/page/foot';
import { Page } from '#/components/page/Page';
import { cellText, drawnSizes, textWidth } from '#/components/table/tableRow';
import { font_size } from '#/components/theme/themeTokens';
import { lookupIn, setLookup } from '#/services/text/intl';

declare const PART: number;
const once = PART === 0 ? test : test.skip;

const BAR = 48;
const insets = { top: 24, right: 0, bottom: BAR, left: 0 };

async function draw(element: React.JSX.Element): Promise<ReactTestRenderer> {
  let drawn!: ReactTestRenderer;
  await act(async () => {
    drawn = create(<SafeAreaInsetsContext value={insets}>{element}</SafeAreaInsetsContext>);
  });
  return drawn;
}

/** Returns the free space below the content of a part, and how far the part extends beyond its parent. */
function foot(drawn: ReactTestRenderer, part: React.ElementType): [number, number][] {
  return drawn.root.findAllByType(part).map((found) => {
    const styles = [found.findAllByType(View)[0]!.props.style].flat(9) as (ViewStyle | undefined)[];
    const { paddingBottom = 0, marginBottom = 0 }: ViewStyle = Object.assign({}, ...styles);
    return [Number(paddingBottom), 0 - Number(marginBottom)];
  });
}

once('the last row ends above the bar of the system, which a footer colours in its own way', async () => {
  const drawn = await draw(
    <Page>
      <Page>
        <Footer />
      </Page>
    </Page>,
  );
  expect(foot(drawn, Page)).toEqual([
    [BAR, 0],
    [0, 0],
  ]);
  expect(foot(drawn, Footer)).toEqual([[BAR, BAR]]);
});

once('a footer above the tabs of a home page leaves the bar to them', async () => {
  const drawn = await draw(
    <Page>
      <AboveBar>
        <Page>
          <Footer />
        </Page>
      </AboveBar>
      <BottomTabs tabs={[{ name: 'a', label: 'a' }]} active="a" renderIcon={() => null} onPress={() => {}} />
    </Page>,
  );
  expect(foot(drawn, Page)[1]).toEqual([0, 0]);
  expect(foot(drawn, Footer)).toEqual([[0, 0]]);
  expect(foot(drawn, BottomTabs)).toEqual([[BAR, BAR]]);
});

once('the mark of what the device refuses to store keeps clear of the bar for the screens above it', async () => {
  setLookup(lookupIn());
  const drawn = await draw(
    <NotStoredMark>
      <Page />
    </NotStoredMark>,
  );
  const page = drawn.root.findByType(Page).findAllByType(View)[0]!.instance;
  const room = (isStored: boolean) => {
    act(() => noteStored('draft', isStored));
    return foot(drawn, Page);
  };
  expect([room(false), room(true)]).toEqual([[[0, 0]], [[BAR, 0]]]);
  // The view is the same one, so typed text isn't lost.
  expect(drawn.root.findByType(Page).findAllByType(View)[0]!.instance).toBe(page);
});

once('everything ends where the keyboard begins, which lies over the bar of the system', async () => {
  const handlers: [name: string, handler: (event: object) => void][] = [];
  jest.spyOn(Keyboard, 'addListener').mockImplementation((name, handler) => {
    handlers.push([name, handler as never]);
    return { remove() {} } as never;
  });
  const tell = (end: string, endCoordinates: object) =>
    act(() => {
      for (const [name, handler] of handlers) if (name.endsWith(end)) handler({ endCoordinates });
    });
  const drawn = await draw(
    <AboveKeyboard>
      <Page />
    </AboveKeyboard>,
  );
  const outer = drawn.root.findByType(AboveKeyboard).findAllByType(View)[0]!;
  act(() => outer.props.onLayout({ nativeEvent: { layout: { height: 800 } } }));
  tell('Show', { screenY: 500, height: 252 });
  expect([foot(drawn, AboveKeyboard)[0]![0], foot(drawn, Page)[0]![0]]).toEqual([300, 0]);
  tell('Hide', { screenY: 800, height: 0 });
  expect([foot(drawn, AboveKeyboard)[0]![0], foot(drawn, Page)[0]![0]]).toEqual([0, BAR]);
});

once('an amount fits into its cell and stands in the middle of it, however much the phone enlarges letters', () => {
  const { fontScale } = Dimensions.get('window');
  expect(fontScale).toBeGreaterThan(1);
  const amount = '1234567.89';
  const sizes = drawnSizes({ name: 200, cell: 100, row: 70 }, 3, 0);
  const { fontSize, lineHeight } = cellText(font_size, sizes, amount);
  expect(textWidth(amount) * fontSize * fontScale).toBeLessThan(sizes.cell);
  expect(lineHeight * fontScale).toBe(sizes.row);
});
