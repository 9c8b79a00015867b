import { BackHandler, Platform } from 'react-native';

/** Returns whether it handled the press. Otherwise the listener below is called. */
type Handler = () => boolean;

const handlers: Handler[] = [];
const pressBack = () => [...handlers].reverse().some((takes) => takes());

function hearEscape(event: KeyboardEvent): void {
  if (event.key === 'Escape' && !event.isComposing && pressBack()) event.preventDefault();
}

/** The number of steps back that an overlay has handled and that are being undone in the browser's history. */
let steps = 0;
/** History events that are hidden from the navigator. */
let hidden = 0;

function hearTraversal(event: NavigateEvent): void {
  // Ignores navigation by the app itself.
  if (event.navigationType !== 'traverse' || !event.userInitiated) return;
  const back = (window.navigation.currentEntry?.index ?? 0) - event.destination.index;
  if (back <= 0) return;
  // Fields report their text when they lose the focus, which the browser's back button doesn't cause.
  (document.activeElement as HTMLElement | null)?.blur();
  if (event.cancelable) {
    event.preventDefault();
    // Runs after the cancelled navigation, because the browser counts steps from its target until then.
    setTimeout(() => pressBack() || window.history.go(-back));
  } else if (pressBack()) {
    // Browsers don't let a page cancel a second press without a touch in between, so it is undone.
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

/** Listens to the phone's back key, or to a browser's Escape and back button. The latest listener is called first. */
export function onBackKey(handler: Handler): () => void {
  if (Platform.OS !== 'web') {
    const subscription = BackHandler.addEventListener('hardwareBackPress', handler);
    return () => subscription.remove();
  }
  listenInBrowser();
  handlers.push(handler);
  return () => void handlers.splice(handlers.indexOf(handler), 1);
}
