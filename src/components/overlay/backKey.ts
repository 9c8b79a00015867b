import { BackHandler, Platform } from 'react-native';

/** Answers whether it took the press. Otherwise what lies below is asked. */
type Handler = () => boolean;

const handlers: Handler[] = [];
const pressBack = () => [...handlers].reverse().some((takes) => takes());

function hearEscape(event: KeyboardEvent): void {
  if (event.key === 'Escape' && !event.isComposing && pressBack()) event.preventDefault();
}

/** Steps back that the browser took although an overlay had taken the press, and that are undone. */
let steps = 0;
/** Moves in the history that the navigator is not to hear of. */
let hidden = 0;

function hearTraversal(event: NavigateEvent): void {
  // Moves made by the app itself are none of ours.
  if (event.navigationType !== 'traverse' || !event.userInitiated) return;
  const back = (window.navigation.currentEntry?.index ?? 0) - event.destination.index;
  if (back <= 0) return;
  if (event.cancelable) {
    event.preventDefault();
    // Only now: until the press is off the table, the browser counts the app's own steps from where it was heading.
    setTimeout(() => pressBack() || window.history.go(-back));
  } else if (pressBack()) {
    // A second press without a touch in between can't be refused, only undone.
    steps = back;
    hidden = 2;
  }
}

function hideMove(event: PopStateEvent): void {
  if (!hidden) return;
  event.stopImmediatePropagation();
  hidden -= 1;
  if (hidden) window.history.go(steps);
}

let listening = false;
function listenInBrowser(): void {
  if (listening) return;
  listening = true;
  window.addEventListener('keydown', hearEscape, true);
  window.addEventListener('popstate', hideMove, true);
  window.navigation?.addEventListener('navigate', hearTraversal);
}

/** Hears the phone's back key, or in a browser Escape and the back button. The last to listen is asked first. */
export function onBackKey(handler: Handler): () => void {
  if (Platform.OS !== 'web') {
    const subscription = BackHandler.addEventListener('hardwareBackPress', handler);
    return () => subscription.remove();
  }
  listenInBrowser();
  handlers.push(handler);
  return () => void handlers.splice(handlers.indexOf(handler), 1);
}
