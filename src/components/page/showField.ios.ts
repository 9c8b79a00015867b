import { codegenNativeCommands, TextInput } from 'react-native';

/** The members that elements on phones share with those of a page. */
interface DrawnElement
  extends Pick<
    Element,
    'tagName' | 'scrollTop' | 'scrollLeft' | 'scrollHeight' | 'clientHeight' | 'getBoundingClientRect'
  > {
  parentElement: DrawnElement | null;
}

interface ScrollCommands {
  scrollTo: (list: DrawnElement, x: number, y: number, animated: boolean) => void;
}
const { scrollTo } = codegenNativeCommands<ScrollCommands>({ supportedCommands: ['scrollTo'] });

/** The free space below the field. */
const GAP = 12;

/** Scrolls the list around the focused field until the whole field is visible. */
export function showField(): void {
  const field = TextInput.State.currentlyFocusedInput() as unknown as DrawnElement | null;
  for (let around = field?.parentElement; around; around = around.parentElement) {
    if (!around.tagName.endsWith('ScrollView') || around.scrollHeight <= around.clientHeight) continue;
    const hidden = field!.getBoundingClientRect().bottom + GAP - around.getBoundingClientRect().bottom;
    if (hidden > 0) scrollTo(around, around.scrollLeft, around.scrollTop + hidden, true);
    return;
  }
}
